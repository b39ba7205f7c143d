import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { formatAnswerAge } from './formatAnswerAge.ts';

beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 4, 5, 14, 5) }));
afterEach(() => void vi.useRealTimers());

test.each([
  [-3, 'just now'],
  [0.9, 'just now'],
  [1, '1 min ago'],
  [59.9, '59 min ago'],
  [60, '1h ago'],
  [24 * 60 - 0.1, '23h ago'],
  [24 * 60, 'May 4, 14:05'],
])('%d minutes: %s', (minutes, age) => {
  expect(formatAnswerAge(new Date(Date.now() - minutes * 60_000).toISOString())).toBe(age);
});

test('without a time there is no age', () => {
  expect([formatAnswerAge(undefined), formatAnswerAge('')]).toEqual(['', '']);
});
