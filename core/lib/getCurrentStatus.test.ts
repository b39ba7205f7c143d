/*
 * Plays the setter with a plain variable, which must keep its value.
 */
import { expect, test } from 'vitest';
import { getCurrentStatus } from './getCurrentStatus.ts';

test('the current value is read and stays', async () => {
  let state = 7;
  expect(await getCurrentStatus<number>((update) => (state = update(state)))).toBe(7);
  expect(state).toBe(7);
});
