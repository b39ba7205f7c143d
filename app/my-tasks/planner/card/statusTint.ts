import type { CSSProperties } from 'react';
import { lightenColor } from '#core/lib/colors.ts';
import type { StatusRow } from '#core/records/task.ts';

const BUCKET_COLORS = { planning: '#facc15', doing: '#22c55e', review: '#3b82f6', done: '#a855f7' };

/** How far a task is, as the ground and the edge of its card. */
export function statusTint(row: StatusRow | undefined): CSSProperties | undefined {
  if (!row) return undefined;
  const color = (row.bucket && BUCKET_COLORS[row.bucket]) || lightenColor(row.color, 0);
  return { '--tint': `${color}1f`, '--edge': `${color}55` } as CSSProperties;
}
