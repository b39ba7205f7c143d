import { useContext, useMemo, useRef } from 'react';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import { reorderBacklog } from '#core/services/tasks.ts';
import { Edits } from '#core/store/edits.ts';
import type { ListedTask } from '#core/store/state.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { useEdited } from '#core/store/useEdited.ts';
import { inBacklogOrder, moveInBacklog, withMove } from '#core/tasks/moveInBacklog.ts';
import { patchTask } from '#core/tasks/patchTask.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';

type Tasks = readonly ListedTask[];

/** Moves that the server has not answered for yet, by the id of the project. */
const moves = new Edits<Tasks>('backlog of');

/** The tasks of a project in the order that people give them by hand. A moved task stands in its new place at once. */
export function useBacklog(projectId: Project['id'], tasks: Tasks, reload: () => Promise<void>) {
  const store = useContext(StoreContext)!;
  const edited = useEdited(moves, projectId, tasks);
  const backlog = useMemo(() => inBacklogOrder(edited), [edited]);
  /** A move was refused while others were on their way, which had been made after it. */
  const isUnsure = useRef(false);

  const move = useSteadyCallback(async (from: number, to: number) => {
    const change = moveInBacklog(backlog, from, to);
    if (!change) return;
    const { moved, priority, order } = change;
    const answer = await moves
      .addEdit(projectId, (all) => withMove(all, change))
      .save(
        () => reorderBacklog(projectId, order, priority && [{ id: moved, priority }]),
        () =>
          store.batch(() => {
            store.setItemFn('tasks', (all) => sortAmong(new Set(backlog.map(({ id }) => id)), withMove(all, change)));
            if (priority) patchTask(store, moved, { priority });
          }),
      );
    if (!answer.success) {
      const { message = 'reorder failed', ...failure } = answer;
      console.error('Backlog reorder failed:', message);
      toastFailure(failure, 'Could not save the new order');
    }
    const isLast = moves.of(projectId) === undefined;
    if (!answer.success && !isLast) isUnsure.current = true;
    if (!isUnsure.current || !isLast) return;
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
