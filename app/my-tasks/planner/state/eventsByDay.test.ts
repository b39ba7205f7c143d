import { afterEach, expect, test, vi } from 'vitest';
import { sampleEvent } from '#testing/samples/calendarEvent.ts';
import { eventsByDay } from './eventsByDay.ts';

afterEach(() => void vi.unstubAllEnvs());

const DAYS = ['2026-11-07', '2026-11-08', '2026-11-09', '2026-11-10']; // Saturday to Tuesday
const TOKYO = 'Asia/Tokyo';
const ANGELES = 'America/Los_Angeles';

test.each([
  ['within a day', TOKYO, '2026-11-08T10:00:00', '2026-11-08T11:00:00', [8]],
  ['until midnight', TOKYO, '2026-11-08T22:00:00', '2026-11-09T00:00:00', [8]],
  ['past midnight, and the end of the week', TOKYO, '2026-11-08T22:00:00', '2026-11-09T00:30:00', [8, 9]],
  ['for a moment at midnight', TOKYO, '2026-11-09T00:00:00', '2026-11-09T00:00:00', [9]],
  ['all day', ANGELES, '2026-11-08', '2026-11-09', [8]],
  ['for some days, the first and the last out of view', ANGELES, '2026-11-01', '2026-11-20', [7, 8, 9, 10]],
  ['in the evening of another zone', TOKYO, '2026-11-08T20:00:00-08:00', '2026-11-08T21:00:00-08:00', [9]],
  ['in the morning of another zone', ANGELES, '2026-11-09T09:00:00+09:00', '2026-11-09T18:00:00+09:00', [8, 9]],
  ['with an end that cannot be read', TOKYO, '2026-11-08T10:00:00', '', [8]],
])('an event %s stands on each of its days', (_, zone, start, end, expected) => {
  vi.stubEnv('TZ', zone);
  const days = [...eventsByDay(DAYS, [sampleEvent({ start, end })])];
  expect(days.flatMap(([day, events]) => (events.length > 0 ? Number(day.slice(-2)) : []))).toEqual(expected);
});
