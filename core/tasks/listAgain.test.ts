/*
 * Puts tasks back into a real store's list with listAgain, then has them all refused, which must
 * leave the list as it began. Each letter is one task.
 */
import { expect, test } from 'vitest';
import { sampleTask } from '#testing/samples/task.ts';
import { createAppStore } from '../store/createAppStore.ts';
import { listAgain } from './listAgain.ts';

const read = (ids: string) => [...ids].map((id) => sampleTask({ id }));

test.each([
  ['between the others', 'ad', 'p1', 'abcd'],
  ['before and after the others', 'c', 'p1', 'abcd'],
  ['below what is new', 'xd', 'p1', 'xabcd'],
  ['into no other list', 'xy', 'p2', 'xy'],
])('tasks that had left a list come back %s', (_, now, tasksOf, expected) => {
  const store = createAppStore();
  store.setItem('tasks', read(now));
  store.setItem('tasksOf', tasksOf);
  const shown = () =>
    store
      .now()
      .tasks.map(({ id }) => id)
      .join('');
  // Handed over in reverse, so the order can only come from their places in `listed`.
  const takeOut = listAgain(store, { listed: read('abcd'), tasksOf: 'p1' }, read('dcba'));
  expect(shown()).toBe(expected);
  // In "xd", d is refused too but stays, since it was not put back.
  takeOut(new Map([...'abcd'].map((id) => [id, { success: false }])));
  expect(shown()).toBe(now);
});
