/*
 * Checks which rates a timer is listed with after a save: 0 stays 0, a missing client rate becomes
 * the default of 140, and a missing user rate stays null.
 */
import { expect, test } from 'vitest';
import { sampleTimer } from '#testing/samples/timer.ts';
import { takeSavedTimer } from './takeSavedTimer.ts';

test.each([
  [
    { client_rate: 0, user_rate: 0 },
    { client_rate: 0, user_rate: 0 },
  ],
  [
    { client_rate: null, user_rate: null },
    { client_rate: 140, user_rate: null },
  ],
])('rates saved as %o are listed as %o', (saved, rates) => {
  const listed = sampleTimer({ client_rate: 140, user_rate: 55, default_client_rate: 140, default_user_rate: 55 });
  expect(takeSavedTimer([listed], { ...listed, ...saved })).toEqual([{ ...listed, ...rates }]);
});
