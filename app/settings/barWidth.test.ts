import { expect, test } from 'vitest';
import { barWidth } from './barWidth.ts';

test.each([
  [50, 200, 25],
  [200, 200, 100],
  [1, 10_000, 2],
  [0, 0, 0],
])('%i of %i bytes draw a bar of %i %%', (bytes, largest, width) => {
  expect(barWidth(bytes, largest)).toBe(width);
});
