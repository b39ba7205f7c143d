import { expect, test } from 'vitest';
import { costAtRate } from './costAtRate.ts';

test.each([
  [1.333, 75, 99.75],
  [522 / 3600, 100, 15], // half a hundredth counts
  [0.35, 50.1, 17.54],
  [null, 75, 0],
])('%s hours at $%d cost $%d', (hours, rate, cost) => {
  expect(costAtRate(hours, rate)).toBe(cost);
});
