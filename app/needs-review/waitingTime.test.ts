import { expect, test } from 'vitest';
import { waitingTime } from './waitingTime.ts';

test.each([
  [null, '—', 'text-ink-3'],
  [0.4, 'today', ''],
  [1.9, '1 day', ''],
  [6.9, '6 days', ''],
  [7, '7 days', 'font-semibold text-warning-ink'],
  [14, '14 days', 'font-semibold text-danger-ink'],
])('%s days in a stage read "%s"', (days, text, className) => {
  expect(waitingTime(days)).toEqual({ text, className });
});
