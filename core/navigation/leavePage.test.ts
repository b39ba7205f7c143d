import { expect, test, vi } from 'vitest';
import { askBeforeLeaving, isPageHeld, isStillAsked, leavePage, type Question } from './leavePage.ts';

test('a step that ends where it began has what is typed there asked about again, unless that is gone', async () => {
  const agree = (): Question => (goOn) => goOn();
  const [kept, saved] = [agree(), agree()];
  askBeforeLeaving(kept);
  const withdraw = askBeforeLeaving(saved);
  let refuse = () => {};
  leavePage(() => new Promise((resolve) => void (refuse = () => resolve(false))));
  expect(isPageHeld()).toBe(false);
  withdraw();
  refuse();
  await vi.waitFor(() => expect(isPageHeld()).toBe(true));
  expect([isStillAsked(kept), isStillAsked(saved)]).toEqual([true, false]);
  leavePage(async () => true);
  await Promise.resolve();
  expect(isPageHeld()).toBe(false);
});
