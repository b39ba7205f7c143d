import { backlogPlace, sortBacklog } from '#core/lib/backlog.ts';
import { type Call, invalid, type Routes } from '../../call.ts';
import { change } from '../../rows.ts';
import { findProject } from '../projects/projects.ts';
import { sortTasks } from './sortTasks.ts';
import { changeTask } from './taskChanges.ts';
import { notifyOfTasks } from './taskEvents.ts';
import { readTaskFields } from './taskFields.ts';
import type { TaskRow } from './taskRecords.ts';
import { findTask, visibleTasks } from './tasks.ts';

export const backlog: Routes = {
  // The tasks of a list, in the order that somebody gave them there, and the priorities that changed on the way.
  'POST tasks/backlog-reorder': {
    for: 'signed-in',
    answer(call) {
      const { records, sent } = call;
      const project = findProject(sent.project_id, call);
      if (!Array.isArray(sent.order)) throw invalid({ order: ['The order is missing.'] });
      const changes = readPriorities(call);
      const tasks = visibleTasks(call).filter((task) => task.project_id === project.id && !task.parent_task_id);
      const places = sortBacklog(inBacklogOrder(sortTasks(tasks, 'priority', 'asc', call)), sent.order);
      for (const { task, fields } of changes) changeTask(task, fields, call);
      const moved = [...places].map(([id, sort_order]) => change(records.tasks, findTask(id, call), { sort_order }));
      notifyOfTasks(moved, call);
      return {};
    },
  },
};

/** Those of one place keep their order. */
export const inBacklogOrder = (tasks: readonly TaskRow[]): TaskRow[] =>
  tasks.toSorted((a, b) => backlogPlace(a) - backlogPlace(b));

function readPriorities(call: Call): { readonly task: TaskRow; readonly fields: Partial<TaskRow> }[] {
  const { priority_updates: updates = [] } = call.sent;
  if (!Array.isArray(updates)) throw invalid({ priority_updates: ['The priorities are no list.'] });
  return (updates as readonly Pick<TaskRow, 'id' | 'priority'>[]).map(({ id, priority }) => {
    const task = findTask(id, call);
    return { task, fields: readTaskFields(task, { ...call, sent: { priority } }) };
  });
}
