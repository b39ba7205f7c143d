import { colorNameToHex } from '#core/lib/colors.ts';
import { readInstant } from '#core/lib/time.ts';
import type { StatusRow } from '#core/records/task.ts';
import type { TaskDetails } from '#core/services/tasks.ts';
import type { ActivityPoint } from './activityPoints.ts';

/** A time, in milliseconds, for which a task stood in one part of the workflow. */
export interface ActivityBand {
  readonly start: number;
  readonly end: number;
  /** "#rrggbb". */
  readonly color: string;
}

const BUCKET_COLORS: Readonly<Record<NonNullable<StatusRow['bucket']>, string>> = {
  planning: '#facc15',
  doing: '#22c55e',
  review: '#3b82f6',
  done: '#a855f7',
};

/** How a task went through the workflow while its activity was counted. */
export function activityBands(
  points: readonly ActivityPoint[],
  history: TaskDetails['status_history'],
  statuses: readonly StatusRow[],
): readonly ActivityBand[] {
  if (points.length === 0) return [];
  const first = points[0]![0];
  const last = points.at(-1)![0];
  const changes = history
    .flatMap(({ to_status, changed_at }) => {
      const at = readInstant(changed_at)?.valueOf();
      const color = colorOf(to_status, statuses);
      return at !== undefined && color ? [{ at, color }] : [];
    })
    .sort((one, other) => one.at - other.at);

  const bands: ActivityBand[] = [];
  for (const [row, { at, color }] of changes.entries()) {
    const start = Math.max(at, first);
    const end = changes[row + 1]?.at ?? last;
    if (end <= start) continue;
    const before = bands.at(-1);
    if (before?.color === color) bands[bands.length - 1] = { ...before, end };
    else bands.push({ start, end, color });
  }
  return bands;
}

function colorOf(status: string, statuses: readonly StatusRow[]): string | undefined {
  const name = normalized(status);
  const row = statuses.find(({ value, title }) => normalized(value) === name || normalized(title) === name);
  if (row?.bucket) return BUCKET_COLORS[row.bucket];
  const color = row?.color;
  return color?.startsWith('#') ? color : color && colorNameToHex(color);
}

const normalized = (name: string) => name.toLowerCase().replaceAll(/[-_]/g, ' ').trim();
