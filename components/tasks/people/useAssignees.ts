import { useContext, useEffect, useSyncExternalStore } from 'react';
import type { Task } from '#core/records/task.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { takeOffTask } from './takeOffTask.ts';
import { assignedAmong, peopleOn, withPicks } from './taskPeople.ts';
import { taskPicks } from './taskPicks.ts';

/** Who is assigned to a task, with picks shown at once. */
export function useAssignees(taskId: Task['id']) {
  const store = useContext(StoreContext)!;
  const picks = useSyncExternalStore(taskPicks.subscribe, () => taskPicks.of(taskId));
  const stored = useSelect('taskUsers', (rows) => assignedAmong(peopleOn(taskId, rows)));

  useEffect(() => () => void taskPicks.saveNow(store, taskId), [store, taskId]);
  const isSaving = picks.size > 0;
  useEffect(() => {
    if (!isSaving) return;
    // Who leaves the page at once is asked, while the picks are on their way.
    const holdWindow = (event: Event) => {
      void taskPicks.saveNow(store, taskId);
      event.preventDefault();
    };
    window.addEventListener('beforeunload', holdWindow);
    return () => window.removeEventListener('beforeunload', holdWindow);
  }, [isSaving, store, taskId]);

  const assigned = withPicks(stored, picks);
  return {
    assigned,
    add(id: number, isAtOnce = false) {
      if (!assigned.includes(id)) taskPicks.pick(store, taskId, id, true);
      if (isAtOnce) void taskPicks.saveNow(store, taskId);
    },
    /** Offers to put them back, and resolves when that is over. */
    remove: async (id: number) => (assigned.includes(id) ? takeOffTask(store, taskId, id) : undefined),
  };
}
