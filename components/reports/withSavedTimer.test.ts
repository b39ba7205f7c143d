import { expect, test } from 'vitest';
import type { Timer } from '#core/records/timer.ts';
import { withSavedTimer } from './withSavedTimer.ts';

const LISTED = [
  { id: 1, notes: 'Map', client_rate: 90, user_rate: 50, default_client_rate: 80, default_user_rate: 40 },
  { id: 2, notes: 'Pins', client_rate: 90, user_rate: 50, default_client_rate: 80, default_user_rate: 40 },
] as Timer[];

test.each<[saved: Partial<Timer>, counted: Partial<Timer>]>([
  [
    { client_rate: 120, user_rate: 60 },
    { client_rate: 120, user_rate: 60 },
  ],
  [
    { client_rate: null, user_rate: 0 },
    { client_rate: 80, user_rate: 40 },
  ],
  [
    { client_rate: null, user_rate: 60, default_client_rate: 100 },
    { client_rate: 100, user_rate: 60 },
  ], // moved to another client
])('a timer saved with %o counts with %o', (saved, counted) => {
  const timers = withSavedTimer(LISTED, { id: 2, notes: 'Clusters', ...saved } as Timer);
  expect(timers).toMatchObject([LISTED[0]!, { id: 2, notes: 'Clusters', ...counted }]);
});
