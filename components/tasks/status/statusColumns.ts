import { offeredStatuses } from '#core/lib/statuses.ts';
import type { Project } from '#core/records/project.ts';
import type { StatusRow } from '#core/records/task.ts';

/** In the order in which a task passes through them. */
const BUCKETS: readonly StatusRow['bucket'][] = ['planning', 'doing', 'review', 'done'];
const TITLES = ['Planning', 'Active', 'Review', 'Done', 'Uncategorized'] as const;

export interface StatusColumn {
  readonly title: (typeof TITLES)[number];
  readonly rows: readonly StatusRow[];
}

/** The statuses that a task of this project can take: a column for each bucket that has any, the others last. */
export function toStatusColumns(
  statuses: readonly StatusRow[],
  project?: Pick<Project, 'status_list'> | null,
): StatusColumn[] {
  const offered = offeredStatuses(statuses, project).toSorted((a, b) => (a.order ?? 0) - (b.order ?? 0));
  return TITLES.map((title, place) => ({ title, rows: offered.filter((row) => placeOf(row) === place) })).filter(
    ({ rows }) => rows.length > 0,
  );
}

/** The step after the current status: the next one of its bucket, else the first of the buckets that follow. */
export function suggestNextStatus(
  current: StatusRow | undefined,
  columns: readonly StatusColumn[],
): StatusRow | undefined {
  if (!current || placeOf(current) === BUCKETS.length) return undefined;
  const steps = columns.flatMap(({ rows }) => rows).filter((row) => placeOf(row) < BUCKETS.length);
  const at = steps.findIndex((row) => row.value === current.value);
  return at >= 0 ? steps[at + 1] : steps.find((row) => placeOf(row) > placeOf(current));
}

/** Rows outside the buckets stand in the column after them. */
function placeOf({ bucket }: StatusRow): number {
  const place = BUCKETS.indexOf(bucket);
  return place < 0 ? BUCKETS.length : place;
}
