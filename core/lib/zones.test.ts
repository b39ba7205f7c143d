import { expect, test } from 'vitest';
import { readInstant } from './time.ts';
import { isElsewhere } from './zones.ts';

test.each([
  ['Africa/Accra', '2026-07-05 09:00:00', false],
  ['Europe/London', '2026-01-05 09:00:00', false],
  ['Europe/London', '2026-07-05 09:00:00', true],
  ['Asia/Kolkata', '2026-01-05 09:00:00', true],
  ['Studio/Upstairs', '2026-01-05 09:00:00', false],
  [null, '2026-01-05 09:00:00', false],
])('beside a clock on UTC, one in %s on %s shows another time: %o', (zone, instant, isOther) => {
  expect(isElsewhere(zone, readInstant(instant)!)).toBe(isOther);
});
