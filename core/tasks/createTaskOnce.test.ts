import { expect, test, vi } from 'vitest';
import { sampleTask } from '#testing/samples/task.ts';
import type { NewTask } from '../records/taskForm.ts';
import { saveTaskProgress } from '../services/taskPeople.ts';
import { createTask, getTaskQuick, updateTask } from '../services/tasks.ts';
import { createTaskOnce } from './createTaskOnce.ts';

vi.mock('../services/tasks.ts', () => ({ createTask: vi.fn(), getTaskQuick: vi.fn(), updateTask: vi.fn() }));
vi.mock('../services/taskPeople.ts', () => ({ saveTaskProgress: vi.fn() }));

test('a task whose answer was lost gets what was written since', async () => {
  const task = sampleTask({ id: 'new', title: 'Order pins' });
  const project = { owner_company_id: 1, owner_company_name: '', client_company_id: null, client_name: null };
  vi.mocked(createTask).mockResolvedValue({ success: false });
  vi.mocked(getTaskQuick).mockResolvedValue({ success: true, task, project, project_users: [], task_users: [] });
  vi.mocked(updateTask).mockResolvedValue({ success: true, task: { ...task, title: 'Order flags' } });
  vi.mocked(saveTaskProgress).mockResolvedValue({ success: true, users: [] });

  const create = createTaskOnce();
  const sent: NewTask = { id: 'new', title: 'Order pins', project_id: 'b1', tags: [2], users: [1] };
  expect(await create(sent)).toMatchObject({ outcome: 'unknown' });
  const { outcome, answer } = await create({ ...sent, title: 'Order flags', tags: [2], users: [1, 4] });
  expect(outcome).toBe('done');
  expect(answer).toMatchObject({ task: { title: 'Order flags' } });
  expect(createTask).toHaveBeenCalledOnce();
  expect(updateTask).toHaveBeenCalledExactlyOnceWith({ id: 'new', title: 'Order flags' });
  expect(saveTaskProgress).toHaveBeenCalledExactlyOnceWith({ task_id: 'new', assigned_users: [1, 4] });
});
