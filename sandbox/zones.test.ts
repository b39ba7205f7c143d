import { expect, it } from 'vitest';
import { serverTime } from './clock.ts';
import { createDemo } from './createDemo.ts';
import { companyZone, dayIn } from './zones.ts';

// Some of these change their clocks at midnight, so that a day begins at one or has 23:30 twice.
it.each(['America/New_York', 'Africa/Cairo', 'America/Havana', 'Asia/Beirut', 'Asia/Kolkata', 'Pacific/Kiritimati'])(
  'names the day that the clocks of %s show',
  (timeZone) => {
    const calendar = new Intl.DateTimeFormat('sv-SE', { timeZone });
    const step = 29 * 60_000;
    const wrong = Array.from({ length: 18_200 }, (_, at) => new Date(Date.UTC(2026, 0, 1) + at * step)).filter(
      (time) => dayIn(timeZone, serverTime(time)) !== calendar.format(time),
    );
    expect(wrong).toEqual([]);
  },
);

it('counts the days of a new company on the clocks of this machine', () => {
  const records = createDemo(new Date(), 'Asia/Tokyo');
  expect(companyZone(records, { company_id: 0, timezone: null })).toBe('Asia/Tokyo');
});
