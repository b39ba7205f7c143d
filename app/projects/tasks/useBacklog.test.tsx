/*
 * Tests useBacklog with the service for reordering mocked. The first part hands testEdits the
 * means to make, see and reload changes to four tasks against a simulated server. The second holds
 * back the answers and checks the order before and after each one.
 */
import { act, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useTaskPages } from '#components/tasks/browse/useTaskPages.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { reorderBacklog } from '#core/services/tasks.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { patchTask } from '#core/tasks/patchTask.ts';
import { type Change, testEdits } from '#testing/editCases.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { sampleTask } from '#testing/samples/task.ts';
import { useBacklog } from './useBacklog.ts';

// Vitest hoists this above the imports, so both the hook and this test get the mock and no request
// is sent.
vi.mock('#core/services/tasks.ts', () => ({ reorderBacklog: vi.fn() }));

// The change "first" swaps a and b, "second" swaps c and d. As the pairs don't overlap, one can be
// saved or refused without touching the other.
testEdits(async (server) => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const has = (change: Change) => server.has.has(change);
  // The list as the server would send it after the changes it has taken: with only "second" it is
  // a, b, d, c, numbered 1 to 4.
  const tasks = () =>
    [...(has('first') ? 'ba' : 'ab'), ...(has('second') ? 'dc' : 'cd')].map((id, at) =>
      sampleTask({ id, sort_order: at + 1, title: has('theirs') ? 'By a colleague' : 'Map' }),
    );
  // The moved task leads the order that is sent, so b in front means "first", and anything else
  // counts as "second".
  vi.mocked(reorderBacklog).mockImplementation((_, [moved]) =>
    server.save(moved === 'b' ? 'first' : 'second', () => ({})),
  );
  // Pages and backlog share one hook, so a reload that useBacklog asks for brings its tasks back
  // through the same pages.
  const { result, store } = renderHookInApp(() => {
    const pages = useTaskPages({ list: 'p1', send: () => server.load(() => ({ tasks: tasks(), task_users: [] })) });
    return { pages, ...useBacklog('p1', pages.tasks, pages.reload) };
  });
  // Moves go by index, so all four tasks must have arrived before the first one.
  await vi.waitFor(() => expect(result.current.backlog).toHaveLength(4));
  return {
    isInView(change) {
      const { backlog } = result.current;
      const order = backlog.map(({ id }) => id).join('');
      if (change === 'theirs') return backlog.some(({ title }) => title === 'By a colleague');
      return order.includes(change === 'first' ? 'ba' : 'dc');
    },
    change: (change) => (change === 'first' ? result.current.move(1, 0) : result.current.move(3, 2)),
    tell: () => patchTask(store, 'a', { title: 'By a colleague' }),
    load: () => result.current.pages.reload(),
  };
});

test('a move shows at once and sends what it changes; a refusal takes it back and leaves what came meanwhile', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const answers: ((answer: ServiceResult<object>) => void)[] = [];
  // Each call stays unanswered until the test takes its resolver out of answers and calls it.
  const send = vi.mocked(reorderBacklog).mockImplementation(() => new Promise((resolve) => answers.push(resolve)));
  const tasks = ['high', 'regular', 'regular', 'low'].map((priority, at) =>
    sampleTask({ id: 'abcd'[at]!, priority: priority as 'high' | 'regular' | 'low' }),
  );
  const reload = vi.fn(async () => {});
  const { result, store } = renderHookInApp(
    () =>
      useBacklog(
        'p1',
        useSelect('tasks', (all) => all),
        reload,
      ),
    {
      state: { tasks },
    },
  );
  const order = () => result.current.backlog.map(({ id, priority }) => `${id} ${priority}`).join();
  const move = (from: number, to: number) => act(async () => void result.current.move(from, to));

  // c goes from index 2 to 1, between a and b, and takes on the priority high. Only c and b trade
  // places, so a and d are not part of the order sent.
  await move(2, 1);
  expect(order()).toBe('a high,c high,b regular,d low');
  expect(send).toHaveBeenLastCalledWith('p1', ['c', 'b'], [{ id: 'c', priority: 'high' }]);
  // d turns urgent while the move is still pending. The refusal must undo the move alone: c is
  // regular and behind b again, but d keeps its new priority and place.
  await act(async () => store.setItemFn('tasks', (all) => all.with(3, { ...tasks[3]!, priority: 'urgent' })));
  await act(async () => answers.pop()!({ success: false }));
  expect(order()).toBe('a high,d urgent,b regular,c regular');
  expect(await screen.findByText('Could not save the new order')).toBeTruthy();

  // c, now last, goes to the front and is accepted this time. The store's own array must then
  // follow the new order too, from abcd to cadb.
  await move(3, 0);
  await act(async () => answers.pop()!({ success: true }));
  expect(order()).toBe('c high,a high,d urgent,b regular');
  expect(
    store
      .now()
      .tasks.map(({ id }) => id)
      .join(''),
  ).toBe('cadb');
});
