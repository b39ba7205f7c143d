/*
 * Checks which rates a report counts with after a save, and that the other timer of the list is
 * left alone.
 */
import { expect, test } from 'vitest';
import type { Timer } from '#core/records/timer.ts';
import { sampleTimer } from '#testing/samples/timer.ts';
import { withSavedTimer } from './withSavedTimer.ts';

/**
 * Own rates and defaults all differ, so a result shows which of them was used.
 */
const RATES = { client_rate: 90, user_rate: 50, default_client_rate: 80, default_user_rate: 40 };
const LISTED = [sampleTimer({ id: 1, notes: 'Map', ...RATES }), sampleTimer({ id: 2, notes: 'Pins', ...RATES })];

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
  // In the last case the saved default of 100 must win over the listed 80, while the user rate of
  // 60 is kept as it is above 0.
  const timers = withSavedTimer(LISTED, { ...LISTED[1]!, notes: 'Clusters', ...saved });
  expect(timers).toMatchObject([LISTED[0]!, { id: 2, notes: 'Clusters', ...counted }]);
});
