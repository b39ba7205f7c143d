import type { Project } from '../records/project.ts';
import type { StatusRow } from '../records/task.ts';

type Value = string | null | undefined;

/** The workflow that stands where a company's own list lacks a value. */
export const DEFAULT_TASK_STATUSES: readonly StatusRow[] = [
  { title: 'TODO', value: 'open', color: '#29df29', visible: true },
  { title: 'Needs Estimate', value: 'need-estimate', color: '#FFA500', visible: true },
  { title: 'Estimated', value: 'estimated', color: '#FFD700', visible: true },
  { title: 'Turned-In', value: 'turned-in', color: '#00BFFF', visible: true },
  { title: 'Reopened', value: 'reopened', color: '#FF6347', visible: true },
  { title: 'In Progress', value: 'in-progress', color: '#FFA500', visible: true },
  { title: 'Reviewed', value: 'reviewed', color: '#1E90FF', visible: true },
  { title: 'Completed', value: 'completed', color: '#32CD32', visible: true },
  { title: 'Published', value: 'published', color: '#1E90FF', visible: true },
  { title: 'On Staging', value: 'staging', color: '#FFDAB9', visible: true },
  { title: 'On Hold', value: 'hold', color: '#FF6347', visible: true },
  { title: 'Need Info', value: 'need-info', color: '#FFA07A', visible: true },
  { title: 'Closed', value: 'closed', color: '#A9A9A9', visible: true },
];

const STATUS_OPEN = 'open';
export const STATUS_COMPLETED = 'completed';
export const STATUS_CLOSED = 'closed';
export const STATUS_DELETED = 'deleted';
/** Finished in every company, whatever its workflow says. */
const DONE: readonly string[] = [STATUS_COMPLETED, STATUS_CLOSED, STATUS_DELETED];

const PROGRESS = new Map([
  ['open', 0],
  ['available', 0.5],
  ['need-estimate', 1],
  ['estimated', 2],
  ['in-progress', 3],
  ['need-info', 4],
  ['hold', 5],
  ['turned-in', 6],
  ['reviewed', 6.5],
  ['reopened', 7],
  ['staging', 8],
  ['published', 9],
  ['closed', 10],
  ['completed', 11],
]);

/** How far a status is on the way from open to completed; -1 when it is unknown. */
export function getNumericStatus(status: Value): number {
  return PROGRESS.get(status ?? '') ?? -1;
}

/** Whether a task in this status counts as finished in a company whose workflow has these rows. */
export function isDoneStatus(status: Value, rows: readonly StatusRow[]): boolean {
  return DONE.includes(status ?? '') || rows.some((row) => row.value === status && row.bucket === 'done');
}

/** The same statuses as a list, by which requests ask for finished tasks. Deleted ones have a request of their own. */
export function doneStatuses(rows: readonly StatusRow[]): readonly string[] {
  const own = rows.flatMap(({ value, bucket }) => (bucket === 'done' ? value : []));
  return [...new Set([...DONE, ...own])].filter((value) => value !== STATUS_DELETED);
}

const PAYABLE: readonly string[] = [STATUS_COMPLETED, 'reviewed', 'published', STATUS_CLOSED];

/** Whether the payout of a task in this status can be approved. */
export const isPayableStatus = (status: Value): boolean => PAYABLE.includes(status ?? '');

/** Whether a new status says that there is work to do again on what was finished. */
export function isReopening(from: Value, to: Value, rows: readonly StatusRow[]): boolean {
  const isFinished = (status: Value) => isPayableStatus(status) || isDoneStatus(status, rows);
  return isFinished(from) && !isFinished(to);
}

/** How a status is shown: the company's row, a default one, or one made up from the value. */
export function resolveStatusRow(status: Value, rows: readonly StatusRow[] = []): StatusRow | undefined {
  const known = rows.find((row) => row.value === status);
  if (known) return known;
  if (!status) return rows[0];
  const title = status.replace(/[-_]/g, ' ').replace(/(?<!\S)\S/g, (letter) => letter.toUpperCase());
  return (
    DEFAULT_TASK_STATUSES.find((row) => row.value === status) ?? {
      value: status,
      title,
      color: '#9CA3AF',
      visible: true,
    }
  );
}

/** Those that a task can have. One without a value is only known to who edits the workflow. */
export const usableStatuses = (rows: readonly StatusRow[]) => rows.filter(({ value }) => value !== '');

/** The statuses that can be chosen for tasks of a project. One without a list of its own allows all. */
export function offeredStatuses(
  rows: readonly StatusRow[],
  project?: Pick<Project, 'status_list'> | null,
): readonly StatusRow[] {
  const allowed = project?.status_list ? project.status_list.split(',') : undefined;
  return rows.filter((row) => isVisible(row) && (!allowed || allowed.includes(row.value)));
}

/** What a new task begins with: "open" or, where its project doesn't allow that, the first status that isn't a finished one. */
export function newTaskStatus(rows: readonly StatusRow[], project?: Pick<Project, 'status_list'> | null): string {
  const unfinished = offeredStatuses(rows, project).filter(({ value }) => !isDoneStatus(value, rows));
  return (unfinished.find(({ value }) => value === STATUS_OPEN) ?? unfinished[0])?.value ?? STATUS_OPEN;
}

/** A switched-off status may arrive as 0 or "0". */
const isVisible = ({ visible }: StatusRow) => Boolean(visible) && String(visible) !== '0';

/** The status that follows within the same parent. */
export function getNextStage(status: Value, rows: readonly StatusRow[]): StatusRow | undefined {
  const current = rows.find((row) => row.value === status);
  if (!current?.parent_value || !current.visible) return undefined;
  const stages = rows
    .filter((row) => row.visible && row.parent_value === current.parent_value)
    .toSorted((a, b) => (a.order ?? 0) - (b.order ?? 0));
  return stages[stages.indexOf(current) + 1];
}
