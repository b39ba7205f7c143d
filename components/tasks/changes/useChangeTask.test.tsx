import { vi } from 'vitest';
import { isEqualObject } from '#core/lib/equality.ts';
import type { Task } from '#core/records/task.ts';
import { updateTask } from '#core/services/tasks.ts';
import { patchTask } from '#core/tasks/patchTask.ts';
import { useEditedTasks } from '#core/tasks/useEditedTask.ts';
import { type Change, testEdits } from '#testing/editCases.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { sampleTask } from '#testing/samples/task.ts';
import { useTaskPages } from '../browse/useTaskPages.ts';
import { useChangeTask } from './useChangeTask.ts';

vi.mock('#core/services/tasks.ts', () => ({ updateTask: vi.fn() }));

const FIELDS: Readonly<Record<Change, Partial<Task>>> = {
  first: { priority: 'urgent' },
  second: { status: 'in-progress' },
  theirs: { title: 'By a colleague' },
};
const taskWith = (changes: ReadonlySet<Change>) =>
  sampleTask(Object.assign({}, ...[...changes].map((change) => FIELDS[change])));

testEdits(async (server) => {
  vi.mocked(updateTask).mockImplementation(({ priority }) =>
    server.save(priority ? 'first' : 'second', () => ({ task: taskWith(server.has) })),
  );
  const { result, store } = renderHookInApp(() => {
    const pages = useTaskPages({
      list: 'mine',
      send: () => server.load(() => ({ tasks: [taskWith(server.has)], task_users: [] })),
    });
    return { pages, tasks: useEditedTasks(pages.tasks), change: useChangeTask() };
  });
  const { id } = taskWith(new Set());
  await vi.waitFor(() => result.current.tasks.length > 0 || Promise.reject(new Error('No tasks yet')));
  return {
    isInView(change) {
      const [task] = result.current.tasks;
      return isEqualObject({ ...task, ...FIELDS[change] }, task);
    },
    change: (change) => result.current.change(id, FIELDS[change] as { priority: 'urgent' }),
    tell: () => patchTask(store, id, taskWith(new Set(['theirs']))),
    load: () => result.current.pages.reload(),
  };
});
