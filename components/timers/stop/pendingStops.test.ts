/*
 * Checks that a kept stop counts only for the run it was meant for, and that the shown time rests
 * at its 1800 seconds.
 */
import { expect, test } from 'vitest';
import { lastStart } from '#core/timers/lastStart.ts';
import { sampleTimer } from '#testing/samples/timer.ts';
import { pendingStops } from './pendingStops.ts';
import { shownSeconds } from './shownSeconds.ts';

const stop = { seconds: 1800 };

// The second row writes the same moment differently, so starts are compared as times, not as text;
// the last begins 45 minutes later, which makes it another run.
test.each([
  ['runs on', {}, stop],
  ['has got another note', { notes: 'Pins', restarted_at: '2026-11-12T09:00:00.000Z' }, stop],
  ['was stopped elsewhere', { status: 'paused' }, undefined],
  ['was stopped and started again', { restarted_at: '2026-11-12 09:45:00' }, undefined],
])('a pending stop of a timer that %s counts if it is meant for that run', (_, since, expected) => {
  const timer = sampleTimer({ id: 7, status: 'running', restarted_at: '2026-11-12 09:00:00' });
  pendingStops.keep(timer, stop);
  expect(pendingStops.of({ ...timer, ...since })).toEqual(expected);
  expect(shownSeconds(timer, Date.parse('2026-11-12T17:00:00Z'))).toBe(1800); // its time stands still from the click on
  pendingStops.remove(7, lastStart(timer));
  expect(pendingStops.of(timer)).toBeUndefined();
});
