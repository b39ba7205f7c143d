import { sameId } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { findKnownTask } from '#core/tasks/findKnownTask.ts';
import { findLeader } from './findLeader.ts';

type TaskId = Task['id'];

/** What becomes of selected tasks on the way to another project: those that are there already have nothing to do. */
export function planMove(store: AppStore, ids: readonly TaskId[], projectId: Project['id']) {
  const rows = new Map(ids.flatMap((id) => findKnownTask(store, id) ?? []).map((task) => [task.id, task]));
  const selected = new Set(ids);
  const coming = ids.filter((id) => !sameId(rows.get(id)?.project_id, projectId));
  const leaders = new Map(coming.map((id) => [id, findLeader(id, rows, selected)]));
  return {
    rows,
    /** With the selected sub-tasks that go along; each to the task that takes it. */
    moving: new Map([...leaders].filter((entry): entry is [TaskId, TaskId] => entry[1] !== undefined)),
    /** Sub-tasks without their task. */
    staying: coming.filter((id) => leaders.get(id) === undefined),
  };
}
