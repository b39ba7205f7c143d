import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import type { Task } from '#core/records/task.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { SharedMap } from '#core/store/SharedMap.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { assignPeople } from './assignPeople.ts';
import type { Picks } from './taskPeople.ts';

const PAUSE_MS = 1000;
const NO_PICKS: Picks = new Map();

const picks = new SharedMap<Picks>();
/** By task, while a burst of picks lasts. */
const timers = new Map<Task['id'], ReturnType<typeof setTimeout>>();
registerPersonalState(() => {
  for (const timer of timers.values()) clearTimeout(timer);
  timers.clear();
  picks.clear();
});

/**
 * Whom the person has put on tasks or taken off them, until the server has it: all screens show it at once. A burst of picks
 * is saved as one, whatever becomes of the row in which they were made.
 */
export const taskPicks = {
  subscribe: picks.subscribe,
  /** The same ones until they change. */
  of: (taskId: Task['id']): Picks => picks.now().get(taskId) ?? NO_PICKS,

  pick(store: AppStore, taskId: Task['id'], personId: number, isOn: boolean): void {
    picks.set([taskId, new Map(taskPicks.of(taskId)).set(personId, isOn)]);
    clearTimeout(timers.get(taskId));
    timers.set(
      taskId,
      setTimeout(() => void taskPicks.saveNow(store, taskId), PAUSE_MS),
    );
  },

  /** For who cannot wait until the burst has ended. */
  async saveNow(store: AppStore, taskId: Task['id']): Promise<void> {
    if (!timers.has(taskId)) return; // there is nothing new
    clearTimeout(timers.get(taskId));
    timers.delete(taskId);
    const picked = taskPicks.of(taskId);
    const answer = await holdWindowFor(assignPeople(store, taskId, picked));
    if (!answer.success) toastFailure(answer, "The assignees couldn't be saved. Try again in a moment.");
    if (taskPicks.of(taskId) === picked) picks.set([taskId, undefined]); // later picks include these
  },
};
