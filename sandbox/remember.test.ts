import { expect, it, vi } from 'vitest';
import { createDemo } from './createDemo.ts';
import type { Records } from './records.ts';
import { remember } from './remember.ts';

it('computes once for each company, and again after one of its records has changed', () => {
  const compute = vi.fn(({ timers }: Records) => timers.length);
  const count = remember(compute);
  const [one, other] = [createDemo(new Date()), createDemo(new Date())];
  other.timers.pop();
  expect([count(one), count(other), count(one), count(other)]).toEqual([60, 59, 60, 59]);
  expect(compute).toHaveBeenCalledTimes(2);
  one.timers.shift();
  expect([count(one), count(one)]).toEqual([59, 59]);
  expect(compute).toHaveBeenCalledTimes(3);
});
