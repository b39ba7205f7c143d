import { act, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { ServiceResult } from '#core/records/result.ts';
import { reorderBacklog } from '#core/services/tasks.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { sampleTask } from '#testing/samples/task.ts';
import { useBacklog } from './useBacklog.ts';

vi.mock('#core/services/tasks.ts', () => ({ reorderBacklog: vi.fn() }));

test('a move shows at once and sends what it changes; a refusal takes it back and leaves what came meanwhile', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const answers: ((answer: ServiceResult<object>) => void)[] = [];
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

  await move(2, 1);
  expect(order()).toBe('a high,c high,b regular,d low');
  expect(send).toHaveBeenLastCalledWith('p1', ['c', 'b'], [{ id: 'c', priority: 'high' }]);
  await act(async () => store.setItemFn('tasks', (all) => all.with(3, { ...tasks[3]!, priority: 'urgent' })));
  await act(async () => answers.pop()!({ success: false }));
  expect(order()).toBe('a high,d urgent,b regular,c regular');
  expect(await screen.findByText('Could not save the new order')).toBeTruthy();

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
