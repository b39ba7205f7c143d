import { now, readInstant } from '#core/lib/time.ts';
import type { Timer } from '#core/records/timer.ts';

/** The time on a timer at the moment, in whole hours or minutes: "2h", "45m". */
export function shortDurationLabel({
  status,
  duration,
  restarted_at,
}: Pick<Timer, 'status' | 'duration' | 'restarted_at'>): string {
  const start = status === 'running' ? readInstant(restarted_at) : undefined;
  const sinceStart = start ? now().diff(start, 'second') : 0;
  const minutes = Math.trunc((Math.max(Number(duration) || 0, 0) + Math.max(sinceStart, 0)) / 60);
  return minutes < 60 ? `${minutes}m` : `${Math.trunc(minutes / 60)}h`;
}
