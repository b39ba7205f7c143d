/*
 * Sends four `newTask` events through the hook and checks which tasks reach the store's list, and
 * for which the server was asked at all.
 */
import { act } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { getTaskQuick } from '#core/services/tasks.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { ME } from '#testing/samples/person.ts';
import { sampleTask, sampleTaskDetails, sampleTaskMember } from '#testing/samples/task.ts';
import { useNewOwnTasks } from './useNewOwnTasks.ts';

vi.mock('#core/services/tasks.ts', () => ({ getTaskQuick: vi.fn() }));

test('of the tasks that colleagues write, those that they put the person on come into the list', async () => {
  // The id decides the case: "done" comes back completed, "theirs" has a colleague as its only
  // member, and "mine" passes both checks.
  const load = vi.mocked(getTaskQuick).mockImplementation(async (id) => ({
    success: true,
    ...sampleTaskDetails(sampleTask({ id, status: id === 'done' ? 'completed' : 'open' })),
    task_users: [sampleTaskMember({ task_id: id, company_user_id: id === 'theirs' ? ME + 1 : ME })],
  }));
  const { store } = renderHookInApp(() => useNewOwnTasks('tasks', (id) => id === 'known'));
  await act(async () => ['known', 'theirs', 'done', 'mine'].forEach((taskId) => store.setItem('newTask', { taskId })));
  expect(store.now().tasks.map(({ id }) => id)).toEqual(['mine']);
  // Three for four events: "known" is turned away before any request, the other two only after
  // their answer.
  expect(load).toHaveBeenCalledTimes(3);
});
