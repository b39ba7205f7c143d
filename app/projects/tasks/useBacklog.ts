import { useContext, useMemo, useRef, useState } from 'react';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import { reorderBacklog } from '#core/services/tasks.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import type { ListedTask } from '#core/store/state.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { layOverTask } from '#core/tasks/layOverTask.ts';
import { type BacklogMove, inBacklogOrder, moveInBacklog, withMove } from '#core/tasks/moveInBacklog.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';

type Tasks = readonly ListedTask[];

/**
 * The tasks of a project in the order that people give them by hand. A moved task stands in its new place at once. Until
 * the server has answered, that lies over the records: a refusal takes back this move, and nothing else.
 */
export function useBacklog(projectId: Project['id'], tasks: Tasks, reload: () => Promise<void>) {
  const store = useContext(StoreContext)!;
  const [moves, setMoves] = useState<readonly BacklogMove[]>([]);
  const backlog = useMemo(() => inBacklogOrder(moves.reduce(withMove<ListedTask>, tasks)), [tasks, moves]);
  const waiting = useRef(0);
  /** A move was refused while others were on their way, which had been made after it. */
  const isUnsure = useRef(false);

  const move = useSteadyCallback(async (from: number, to: number) => {
    const change = moveInBacklog(backlog, from, to);
    if (!change) return;
    const { moved, priority, order } = change;
    setMoves((all) => [...all, change]);
    waiting.current++;
    const answer = await inOwnTurn(`backlog of ${projectId}`, () =>
      reorderBacklog(projectId, order, priority && [{ id: moved, priority }]),
    );
    waiting.current--;
    store.batch(() => {
      setMoves((all) => all.filter((one) => one !== change));
      if (!answer.success) return;
      store.setItemFn('tasks', (all) => sortAmong(new Set(backlog.map(({ id }) => id)), withMove(all, change)));
      if (priority) layOverTask(store, moved, { priority });
    });
    if (!answer.success) {
      const { message = 'reorder failed', ...failure } = answer;
      console.error('Backlog reorder failed:', message);
      toastFailure(failure, 'Could not save the new order');
    }
    if (!answer.success && waiting.current > 0) isUnsure.current = true;
    if (!isUnsure.current || waiting.current > 0) return;
    isUnsure.current = false;
    await reload();
  });
  return { backlog, move };
}

/** Puts the tasks of the backlog in its order. The others stay where they are. */
function sortAmong(backlog: ReadonlySet<Task['id']>, tasks: Tasks): Tasks {
  const sorted = inBacklogOrder(tasks.filter(({ id }) => backlog.has(id))).values();
  return tasks.map((task) => (backlog.has(task.id) ? sorted.next().value! : task));
}
