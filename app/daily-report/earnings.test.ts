import { expect, test } from 'vitest';
import { earnedBy, totalEarnedBy } from './earnings.ts';

test.each([
  [{ duration: 4830, user_rate: 50 }, 67], // 1.34 hours
  [{ duration: 36, user_rate: 37.5 }, 0.38],
  [{ duration: 522, user_rate: 100 }, 15], // 0.145 hours
  [{ duration: 3600, user_rate: null }, 0],
  [{ duration: 0, user_rate: 50 }, 0],
])('%o earned %d', (timer, dollars) => {
  expect(earnedBy(timer)).toBe(dollars);
});

test('the total rounds once, not each timer', () => {
  const short = { duration: 36, user_rate: 37.5 };
  expect(totalEarnedBy([short, short])).toBe(0.75);
});
