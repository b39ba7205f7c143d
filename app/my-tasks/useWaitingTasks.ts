import { type TaskPages, useTaskPages } from '#components/tasks/browse/useTaskPages.ts';
import { searchTasks } from '#core/services/taskLists.ts';

/** More than anybody has. */
const ALL = 5000;

/** The tasks on which somebody waits for the person, whether these are their own or not. Asked for where they are shown. */
export const useWaitingTasks = (isShown = true): TaskPages =>
  useTaskPages({
    list: isShown ? 'waiting on me' : undefined,
    keptIn: 'waitingTasks',
    send: (page, signal) =>
      searchTasks('', 'waiting_on_me', 'activity', 'desc', [], page, [], '', '', true, [], signal, 'mine', ALL),
  });
