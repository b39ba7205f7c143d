/*
 * Answers a staff request with one project's tasks as CSV, sorted by creation time ascending. The
 * project is looked up first, and its tasks are picked from those visible to the caller, so the
 * sheet holds no more than that person can see.
 */
import type { Call, Routes } from '../../call.ts';
import { csvFile } from '../../csvFile.ts';
import { dueDay } from '../tasks/dueDay.ts';
import { sortTasks } from '../tasks/sortTasks.ts';
import type { TaskRow } from '../tasks/taskRecords.ts';
import { visibleTasks } from '../tasks/tasks.ts';
import { findProject } from './projects.ts';

export const projectCsv: Routes = {
  // All tasks of a project, for a spreadsheet.
  'GET load-project-csv/<id>': {
    for: 'staff',
    answer(call) {
      const project = findProject(call.path.id, call);
      const tasks = visibleTasks(call).filter((task) => task.project_id === project.id);
      return csvFile(
        COLUMNS,
        sortTasks(tasks, 'created_at', 'asc', call).map((task) => lineOf(task, call)),
      );
    },
  },
};

/**
 * The order must match the array in lineOf: cells meet their headings by position alone, so a
 * column is added, moved or dropped in both places.
 */
const COLUMNS = [
  'Title',
  'Parent task',
  'Status',
  'Priority',
  'Due date',
  'Owner',
  'Assigned',
  'Tags',
  'Estimate',
  'Created',
];

function lineOf(task: TaskRow, { records }: Pick<Call, 'records'>): unknown[] {
  const nameOf = (id: number | null) => records.companyUsers.find((row) => row.id === id)?.name ?? '';
  // People linked to the task in another role are left out; several assigned ones share a cell.
  const assigned = records.taskUsers.filter((row) => row.task_id === task.id && row.role === 'assigned');
  return [
    task.title,
    records.tasks.find((row) => row.id === task.parent_task_id)?.title ?? '',
    task.status,
    task.priority,
    dueDay(task) ?? '',
    nameOf(task.owner),
    assigned.map((row) => nameOf(row.company_user_id)).join(', '),
    records.tags
      .filter((tag) => task.tag_ids.includes(tag.id))
      .map((tag) => tag.title)
      .join(', '),
    task.estimate,
    task.created_at,
  ];
}
