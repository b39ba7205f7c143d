/*
 * Checks which minutes and columns events get on one fixed day, and how their times are written.
 * placesOf reduces each placed event to its start, end, column and number of columns, in order of
 * time.
 */
import { afterEach, expect, test, vi } from 'vitest';
import type { CalendarEvent } from '#core/records/settings.ts';
import { sampleEvent } from '#testing/samples/calendarEvent.ts';
import { eventTimes, layoutCalendarEvents } from './layoutCalendarEvents.ts';

// The last test sets a time zone, which must not carry over into another.
afterEach(() => void vi.unstubAllEnvs());

const DAY = '2026-11-10';
const event = (start: string, end: string) => sampleEvent({ start, end });
const on = (start: string, end: string) => event(`2026-11-10T${start}:00`, `2026-11-10T${end}:00`);
const placesOf = (...events: readonly CalendarEvent[]) =>
  layoutCalendarEvents(events, DAY).map(({ startMin, endMin, column, columns }) => [startMin, endMin, column, columns]);

// In the case of three, the first and last only touch at 600, but both overlap the one from 570 to
// 630, so all share two columns; the end at 600 frees column 0 for the last. A moment at 540 is
// stretched to 541, or it would overlap nothing.
test.each([
  ['an event alone takes the whole width', [on('13:00', '14:00')], [[780, 840, 0, 1]]],
  [
    'events that overlap through another one share its columns',
    [on('10:00', '11:00'), on('09:30', '10:30'), on('09:00', '10:00')],
    [
      [540, 600, 0, 2],
      [570, 630, 1, 2],
      [600, 660, 0, 2],
    ],
  ],
  ['what lasts all day has no hours', [event('2026-11-10', '2026-11-11')], []],
  ['what ends at midnight has none either', [event('2026-11-10T22:00:00', '2026-11-11T00:00:00')], []],
  [
    'what goes on past midnight ends with the day',
    [event('2026-11-10T22:30:00', '2026-11-11T01:00:00')],
    [[1350, 1440, 0, 1]],
  ],
  [
    'what began the day before begins with the day',
    [event('2026-11-09T22:30:00', '2026-11-10T01:00:00')],
    [[0, 60, 0, 1]],
  ],
  ['a day in the middle is full', [event('2026-11-09T10:00:00', '2026-11-12T12:00:00')], [[0, 1440, 0, 1]]],
  [
    'a moment stands beside what begins with it',
    [on('09:00', '09:00'), on('09:00', '10:00')],
    [
      [540, 541, 0, 2],
      [540, 600, 1, 2],
    ],
  ],
  ['a time that cannot be read has no place', [event('soon', '2026-11-10T10:00:00')], []],
])('%s', (_case, events, places) => {
  expect(placesOf(...events)).toEqual(places);
});

test("times with an offset show on the viewer's clock, also past midnight", () => {
  vi.stubEnv('TZ', 'America/New_York');
  const late = event('2026-11-11T03:30:00Z', '2026-11-11T07:00:00+01:00');
  // New York is five hours behind UTC in November: 03:30Z is 10:30 PM of the day before, minute
  // 1350. The end is 06:00Z, 1:00 AM of the next day, so the place is cut at 1440 while the
  // written times are not.
  expect(placesOf(late)).toEqual([[1350, 1440, 0, 1]]);
  expect(eventTimes(late)).toBe('10:30 PM – 1:00 AM');
  // Lasts more than a day, so the days are written too.
  const fair = event('2026-11-09T10:00:00', '2026-11-11T12:00:00');
  expect(eventTimes(fair)).toBe('Nov 9, 10:00 AM – Nov 11, 12:00 PM');
});
