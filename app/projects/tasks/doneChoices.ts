import {
  isDoneStatus,
  offeredStatuses,
  resolveStatusRow,
  STATUS_CLOSED,
  STATUS_COMPLETED,
  STATUS_DELETED,
} from '#core/lib/statuses.ts';
import type { Project } from '#core/records/project.ts';
import type { StatusRow } from '#core/records/task.ts';

/** How tasks can be done with: as in every project, and by each other finished status that this one offers. */
export function doneChoices(
  statuses: readonly StatusRow[],
  project?: Pick<Project, 'status_list'>,
): readonly Pick<StatusRow, 'value' | 'title'>[] {
  const own = offeredStatuses(statuses, project).map(({ value }) => value);
  const finished = own.filter((value) => value !== STATUS_DELETED && isDoneStatus(value, statuses));
  return [...new Set([STATUS_COMPLETED, STATUS_CLOSED, ...finished, STATUS_DELETED])].map((value) =>
    resolveStatusRow(value, statuses)!,
  );
}
