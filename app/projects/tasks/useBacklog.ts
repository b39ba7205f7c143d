import { useContext, useMemo, useRef, useState } from 'react';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import { reorderBacklog } from '#core/services/tasks.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import type { ListedTask } from '#core/store/state.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { type BacklogMove, moveInBacklog, sortBacklog, withMove } from '#core/tasks/backlog.ts';
import { layOverTask } from '#core/tasks/layOverTask.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { toastError } from '#ui/toasts/toasts.ts';

type Tasks = readonly ListedTask[];

/**
 * The tasks of a project in the order that people give them by hand. A moved task stands in its new place at once. Until
 * the server has answered, that lies over the records: a refusal takes back this move, and nothing else.
 */
export function useBacklog(projectId: Project['id'] | undefined, tasks: Tasks, reload: () => Promise<void>) {
  const store = useContext(StoreContext)!;
  const [moves, setMoves] = useState<readonly BacklogMove[]>([]);
  const backlog = useMemo(() => sortBacklog(moves.reduce(withMove<ListedTask>, tasks)), [tasks, moves]);
  /** Moves under way, and whether the places here may no longer be those of the server. */
  const sending = useRef({ count: 0, isUnsure: false });

  const move = useSteadyCallback(async (from: number, to: number) => {
    const change = moveInBacklog(backlog, from, to);
    if (!projectId || !change) return;
    const { moved, priority, order } = change;
    setMoves((all) => [...all, change]);
    sending.current.count++;
    const answer = await inOwnTurn(`backlog of ${projectId}`, () =>
      reorderBacklog(projectId, order, priority && [{ id: moved, priority }]),
    );
    sending.current.count--;
    store.batch(() => {
      setMoves((all) => all.filter((one) => one !== change));
      if (!answer.success) return;
      store.setItemFn('tasks', (all) => sortAmong(new Set(backlog.map(({ id }) => id)), withMove(all, change)));
      if (priority) layOverTask(store, moved, { priority });
    });
    if (!answer.success && !answer.signedOut) {
      console.error('Backlog reorder failed:', answer.message ?? 'reorder failed');
      toastError('Could not save the new order');
    }
    const { count, isUnsure } = sending.current;
    const isUnsureNow = isUnsure || (answer.success ? change.isRenumbered : count > 0);
    sending.current.isUnsure = isUnsureNow && count > 0;
    if (isUnsureNow && count === 0) await reload();
  });
  return { backlog, move };
}

/** Puts the tasks of the backlog in its order. The others stay where they are. */
function sortAmong(backlog: ReadonlySet<Task['id']>, tasks: Tasks): Tasks {
  const sorted = sortBacklog(tasks.filter(({ id }) => backlog.has(id))).values();
  return tasks.map((task) => (backlog.has(task.id) ? sorted.next().value! : task));
}
