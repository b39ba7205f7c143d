/*
 * Moves selected tasks to another project and reports those that stay. It first works out from the
 * store which tasks move by themselves and which follow a leader. Tasks that may have vault data
 * are then sent one at a time, the others through `changeMany` with a way to send them together.
 * Last, refusals are passed on to the followers.
 */
import { useContext } from 'react';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import { updateMultipleTasks } from '#core/services/tasks.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { changeMany, type Refusals } from '#core/tasks/changeMany.ts';
import { changeTask, confirmedFields } from '#core/tasks/changeTask.ts';
import { patchTasks, moveSubtasksAlong } from '#core/tasks/patchTask.ts';
import { mayHaveVaultData } from '../move/hasVaultData.ts';
import { MOVES_WITH_PARENT, useMoveWithVault } from '../move/useMoveWithVault.ts';
import { findLeader } from './findLeader.ts';

type TaskId = Task['id'];

/**
 * Moves many tasks to another project, their sub-tasks along with them; `leavesList`: the list in view is that of one
 * project. Resolves to those that stay as they were.
 */
export function useMoveTasks(leavesList: boolean) {
  const store = useContext(StoreContext)!;
  const { moveWithVault } = useMoveWithVault();

  return async (ids: readonly TaskId[], project_id: Project['id']): Promise<Refusals> => {
    const rows = new Map(store.now().tasks.map((task) => [task.id, task]));
    const selected = new Set(ids);
    const leaders = new Map(ids.map((id) => [id, findLeader(id, rows, selected)]));
    // Skips followers and tasks already in the target project; the latter count as done, not as
    // refused.
    const moving = ids.filter((id) => leaders.get(id) === id && !sameId(rows.get(id)?.project_id, project_id));
    const withLogins = new Set(moving.filter((id) => rows.has(id) && mayHaveVaultData(rows.get(id)!)));

    // Sub-tasks leave the list with their parent, even though only the parent's id is in `moved`.
    const takeOut = (moved: ReadonlyMap<TaskId, unknown>) => {
      if (!leavesList) return;
      store.setItemFn('tasks', (tasks) =>
        tasks.filter((task) => !moved.has(task.id) && !moved.has(task.parent_task_id ?? '')),
      );
    };
    const together = async (part: readonly TaskId[]) => {
      const answer = await updateMultipleTasks(part.map((id) => ({ id, project_id })));
      if (!answer.success) return answer;
      // Fields confirmed by the answer come last, so they win over the project that was asked for.
      const changed = new Map(
        answer.tasks.map((task) => [task.id, { project_id, ...confirmedFields({ project_id }, task) }]),
      );
      // The order matters: `takeOut` comes last, since the patches need the rows still in the
      // list.
      store.batch(() => {
        patchTasks(store, ({ id }) => changed.get(id));
        moveSubtasksAlong(store, changed, project_id);
        takeOut(changed);
      });
      return { success: true, changed } as const;
    };
    const alone = async (id: TaskId) => {
      const answer = withLogins.has(id)
        ? await moveWithVault(rows.get(id)!, project_id).catch(() => ownRefusal('Failed to move task with vault'))
        : await changeTask(store, { id, project_id });
      if (answer.success) takeOut(new Map([[id, true]]));
      return answer;
    };

    const refusals = new Map([
      ...(await changeMany(
        moving.filter((id) => !withLogins.has(id)),
        { together, alone },
      )),
      ...(await changeMany([...withLogins], { alone })),
    ]);
    // A follower shares its leader's fate: if a parent leads its selected sub-task and is refused,
    // both are reported. A task without a leader is refused outright.
    for (const [id, leader] of leaders) {
      if (leader === undefined || (leader !== id && refusals.has(leader)))
        refusals.set(id, ownRefusal(MOVES_WITH_PARENT));
    }
    return refusals;
  };
}
