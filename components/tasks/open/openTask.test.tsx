import { act } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { Task } from '#core/records/task.ts';
import { getTaskDetailsWithoutMessages, getTaskQuick, updateTask } from '#core/services/tasks.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { sampleTask, sampleTaskDetails } from '#testing/samples/task.ts';
import { useOpenTaskState } from './useOpenTaskState.ts';

vi.mock('#core/services/tasks.ts', () => ({
  getTaskQuick: vi.fn(),
  getTaskDetailsWithoutMessages: vi.fn(),
  updateTask: vi.fn(),
}));

/** The task as the server has it. */
let stored: Task;

beforeEach(() => {
  for (const place of unsentTexts.now().keys()) unsentTexts.remove(place);
  stored = sampleTask({ title: 'Fix the map', detail: '<p>Old</p>' });
  const answer = async () => ({ success: true, ...sampleTaskDetails(stored) }) as const;
  vi.mocked(getTaskQuick).mockImplementation(answer);
  vi.mocked(getTaskDetailsWithoutMessages).mockImplementation(answer);
  vi.mocked(updateTask)
    .mockReset()
    .mockImplementation(async (changes) => {
      stored = Object.assign({}, stored, changes);
      return { success: true, task: stored };
    });
});

async function open() {
  const onClose = vi.fn();
  const app = renderHookInApp(() => useOpenTaskState({ openTaskId: 'a1', onClose }));
  await act(async () => undefined);
  return { ...app, onClose, task: () => app.result.current };
}

test('only what the person has changed is sent, and a date in the title counts once the field is left', async () => {
  const { task } = await open();
  act(() => task().setTaskData({ title: 'Fix the map !12/24/2030' }));
  expect(task().taskData).toMatchObject({ title: 'Fix the map !12/24/2030', due_date: '' });
  await act(() => task().handleAutoUpdateTask('title', task().taskData.title));
  await act(() => task().handleAutoUpdateTask('note', ''));
  expect(vi.mocked(updateTask).mock.calls).toEqual([[{ id: 'a1', title: 'Fix the map', due_date: '2030-12-24' }]]);
  expect(task().taskData).toMatchObject({ title: 'Fix the map', due_date: '2030-12-24' });
});
