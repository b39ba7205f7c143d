import { beginWith } from '#core/store/firstContents.ts';
import type { TaskAnswer } from './useTaskPages.ts';

/** Has the client begin with a list's first page, for `useTaskPages` to take over. Says whether that was in time. */
export function beginWithTasks(list: string, { tasks, task_users }: TaskAnswer): boolean {
  return beginWith((store) => {
    store.setItem('tasks', tasks);
    store.setItem('taskUsers', task_users);
    store.setItem('tasksOf', list);
  });
}
