/*
 * Checks how groupHistory sorts activities into days, numbers the days of a sequence and frames
 * those of a stopped one. `shown` turns the result into one line of text per day, so each case is
 * a list of times, the lead's fields and the lines expected. An entry is named by its place in the
 * list of times, which shows how they were reordered.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { sampleLeadActivity } from '#testing/samples/lead.ts';
import { groupHistory, type Sequenced } from './groupHistory.ts';

const TODAY = '2026-11-10'; // a Tuesday
const NONE: Sequenced = {
  cadence_started_on: null,
  past_cadence_started_on: null,
  cadence_ended_on: null,
  sequence_last_day: null,
  past_sequence_last_day: null,
};
/**
 * Ran from a Thursday to the Monday after, with a weekend in between.
 */
const STOPPED = { ...NONE, past_cadence_started_on: '2026-11-05', cadence_ended_on: '2026-11-09' };

/** Each day as "date, day of the sequence, place in the frame: ids of its entries with their times". */
function shown(times: readonly (string | null)[], lead: Partial<Sequenced> = {}): string[] {
  const activities = times.map((occurred_at, id) => sampleLeadActivity({ id, occurred_at }));
  return groupHistory(activities, { ...NONE, ...lead }, TODAY).map(({ id, sequenceDay, entries, inPast }) => {
    // A day outside a frame has no brackets, one in the middle of it has empty ones: "[]".
    const edges = inPast && `[${inPast.isFirst ? 'first' : ''}${inPast.isLast ? 'last' : ''}]`;
    const head = [id, sequenceDay, edges].filter((part) => part !== undefined).join(' ');
    // A bare day has an empty time; undefined or null would be printed as a word here.
    return `${head}: ${entries.map(({ activity, time }) => `${activity.id}${time && ` ${time}`}`).join(', ')}`;
  });
}

// Makes days and hours differ from those stored: 15:05 on Nov 9 becomes 12:05am on Nov 10, and
// 14:50 on Nov 10 is 11:50pm of the same day.
beforeEach(() => void vi.stubEnv('TZ', 'Asia/Tokyo')); // nine hours ahead of the server
afterEach(() => void vi.unstubAllEnvs());

// Nov 6 is a Friday. Counted from there, Sunday the 8th is still day 1 and Monday the 9th is day
// 2. The end date in that case lies before the start, so it belongs to an earlier sequence and
// draws no frame. After a stop the count goes on, so the day after the frame is day 4.
test.each([
  ['nothing', [], {}, []],
  ['today is added to what happened before', ['2026-11-06'], {}, ['2026-11-06: 0', '2026-11-10: ']],
  [
    'an instant has the day and time of the own clock, a bare day is that day and comes before them',
    ['2026-11-10 14:50:00', '2026-11-09 15:05:00', '2026-11-10'],
    {},
    ['2026-11-10: 2, 1 12:05am, 0 11:50pm'],
  ],
  ['what has no date comes last', [null, '2026-11-10'], {}, ['2026-11-10: 1', 'undated: 0']],
  [
    'days of the sequence count from its start, without weekends',
    ['2026-11-05', '2026-11-06', '2026-11-08', '2026-11-09'],
    { cadence_started_on: '2026-11-06', cadence_ended_on: '2026-10-01' },
    ['2026-11-05: 0', '2026-11-06 1: 1', '2026-11-08 1: 2', '2026-11-09 2: 3', '2026-11-10 3: '],
  ],
  [
    'a sequence that was stopped frames its days',
    ['2026-11-04', '2026-11-05', '2026-11-06', '2026-11-09', null],
    STOPPED,
    [
      '2026-11-04: 0',
      '2026-11-05 1 [first]: 1',
      '2026-11-06 2 []: 2',
      '2026-11-09 3 [last]: 3',
      '2026-11-10 4: ',
      'undated: 4',
    ],
  ],
  [
    'a later sequence takes the frame away',
    ['2026-11-06'],
    { ...STOPPED, cadence_started_on: '2026-11-10' },
    ['2026-11-06: 0', '2026-11-10 1: '],
  ],
] as const)('%s', (_, times, lead, days) => {
  expect(shown(times, lead)).toEqual(days);
});
