import { type TaskPages, useTaskPages } from '#components/tasks/browse/useTaskPages.ts';
import { searchTasks } from '#core/services/taskLists.ts';

/** More than anybody has. */
const ALL = 5000;

/**
 * The tasks on which somebody waits for the person, whether these are their own or not. Asked for where they are shown, and
 * again whenever somebody returns to the window, unless the caller sees to that.
 */
export const useWaitingTasks = (isShown = true, isLive = false): TaskPages =>
  useTaskPages({
    list: isShown ? 'waiting on me' : undefined,
    keptIn: 'waitingTasks',
    isLive,
    send: (page, signal) =>
      searchTasks('', 'waiting_on_me', 'activity', 'desc', [], page, [], '', '', true, [], signal, 'mine', ALL),
  });
