/*
 * Feeds timeAfterClick one run's history, varied case by case, and checks what it counts after a
 * click at 1.5 h. Rows without a fourth value expect undefined, so no late time is reported.
 */
import { expect, test } from 'vitest';
import { timeAfterClick } from './timeAfterClick.ts';

const HOUR = 3600;
const START = Date.parse('2026-11-12T09:00:00Z');
const entry = (id: number, status: string, duration: number, time: string) => ({
  id,
  status,
  duration,
  notes: null,
  updated_at: `2026-11-12 ${time}`,
});
/** An hour before the run that somebody stopped after half an hour more, and that ended elsewhere in the evening. */
const ENDED = [
  entry(1, 'paused', HOUR, '08:30:00'),
  entry(2, 'running', HOUR, '09:00:00'),
  entry(3, 'running', HOUR, '09:10:00'), // its note was saved
  entry(4, 'paused', 9 * HOUR, '17:00:00'),
];
/**
 * The run ended with 9 h, the click had 1.5 h, and the last entry before the end still has the 1 h
 * of `before`: 9 − 1.5 − 0 = 7.5 h.
 */
const late = { duration: 9 * HOUR, excess: 7.5 * HOUR };

test.each([
  ['ended hours after the click', 9 * HOUR, ENDED, late],
  ['was then started again', 10 * HOUR, [entry(6, 'paused', 10 * HOUR, '19:00:00'), ...ENDED], late],
  ['ended within a minute', 1.5 * HOUR + 59, [...ENDED.slice(0, 3), entry(4, 'paused', 1.5 * HOUR + 59, '09:31:00')]],
  ['was corrected since', 2 * HOUR, [...ENDED, entry(5, 'paused', 2 * HOUR, '17:05:00')]],
  [
    'was corrected since, and has more time by now',
    10 * HOUR,
    [...ENDED, entry(5, 'paused', 2 * HOUR, '17:05:00'), entry(6, 'paused', 10 * HOUR, '20:00:00')],
  ],
  ['is not in the history', 9 * HOUR, []],
  [
    'was lengthened while it ran, and ended by the click',
    2.5 * HOUR,
    [...ENDED.slice(0, 2), entry(3, 'running', 2 * HOUR, '09:10:00'), entry(4, 'paused', 2.5 * HOUR, '09:30:00')],
  ],
])('a run that %s', (_, duration, history, expected = undefined) => {
  // `before` is the hour from earlier runs. In the last case entry 3 has 2 h instead, so 2.5 − 1.5
  // − 1 leaves no excess.
  const click = { seconds: 1.5 * HOUR, before: HOUR, start: START };
  expect(timeAfterClick({ duration }, history, click)).toEqual(expected);
});
