/*
 * Checks how words are matched to a run of a lead's sequence by the start and day that writtenIn
 * keeps with them.
 */
import { expect, test, vi } from 'vitest';
import { isOfFormerRun, isOfThisRun, writtenIn } from './sequenceRun.ts';

test.each([
  ['the same run', '2026-11-10', 'this'],
  ['one that was moved back by a day', '2026-11-11', undefined],
  ['one that was stopped', null, undefined],
  ['the next run', '2026-11-16', 'former'],
])('what was written on Nov 12 in a run since Nov 10 belongs, in %s, to …', (_, cadence_started_on, run) => {
  vi.setSystemTime('2026-11-12T12:00:00Z');
  const words = { text: 'Hi', data: writtenIn({ cadence_started_on: '2026-11-10' }) };
  const now = { cadence_started_on };
  // The words hold start Nov 10 and day Nov 12. A start on Nov 11 equals neither and is not after
  // the 12th, so both checks fail and find gives undefined; Nov 16 is after it.
  expect([isOfThisRun(words, now) && 'this', isOfFormerRun(words, now) && 'former'].find(Boolean)).toBe(run);
});

test('a run that begins tomorrow by our clock is no next one for what is written in it', () => {
  vi.setSystemTime('2026-11-12T12:00:00Z');
  const run = { cadence_started_on: '2026-11-13' };
  expect(isOfFormerRun({ text: 'Hi', data: writtenIn(run) }, run)).toBe(false);
});
