import { DEFAULT_TASK_STATUSES, offeredStatuses, resolveStatusRow } from '#core/lib/statuses.ts';
import { comparePriority } from '#core/lib/taskOrder.ts';
import type { Project } from '#core/records/project.ts';
import type { StatusRow, Task } from '#core/records/task.ts';
import type { BoardColumn } from '#ui/lists/Board.tsx';

/** They have a column also without a task. */
const ALWAYS = ['open', 'in-progress', 'completed', 'hold', 'turned-in'];

/**
 * A column for each status of the company, or of the one `project` in view, and for each other one that a task has. The most
 * urgent tasks come first; those without a status stand in the first column.
 */
export function boardColumns<Shown extends Task>(
  tasks: readonly Shown[],
  companyStatuses: readonly StatusRow[],
  project?: Pick<Project, 'status_list'>,
): readonly BoardColumn<Shown>[] {
  const statuses = companyStatuses.length > 0 ? companyStatuses : DEFAULT_TASK_STATUSES;
  const own = (project?.status_list ?? '').split(',').flatMap((value) => value.trim() || []);
  const values = own.length > 0 ? own : offeredStatuses(statuses).map(({ value }) => value);
  const columns = [...new Set([...values, ...tasks.flatMap(({ status }) => status || [])])];

  const cards = new Map<string, Shown[]>(columns.map((value) => [value, []]));
  for (const task of tasks) cards.get(task.status || columns[0]!)?.push(task);
  return columns
    .filter((value) => ALWAYS.includes(value) || cards.get(value)!.length > 0)
    .map((value) => {
      const { title, color } = resolveStatusRow(value, statuses)!;
      return { id: value, title, color, cards: cards.get(value)!.sort(comparePriority) };
    });
}
