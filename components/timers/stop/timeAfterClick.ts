import { readInstant } from '#core/lib/time.ts';
import type { Timer, TimerHistoryEntry } from '#core/records/timer.ts';
import type { PendingStop } from './pendingStops.ts';

/** Seconds. Nobody would correct less. */
export const MINUTE = 60;

/** Where a run ended elsewhere, some time after the person had stopped it here. */
interface LateEnd {
  /** What was on the timer then. */
  readonly duration: number;
  /** The seconds of it that came after the click. */
  readonly excess: number;
}

/**
 * What a run that began at `start` has counted after a click, at which `seconds` were on its timer. Nothing where it ended by
 * then, or where somebody has corrected the timer since. What was corrected while it ran isn't counted.
 */
export function timeAfterClick(
  { duration: now }: Pick<Timer, 'duration'>,
  history: readonly TimerHistoryEntry[],
  { seconds, before, start }: PendingStop & { readonly start: number | undefined },
): LateEnd | undefined {
  const entries = history.toSorted((one, other) => one.id - other.id);
  const end = entries.findIndex(
    ({ status, updated_at }) => status !== 'running' && (readInstant(updated_at)?.valueOf() ?? 0) > (start ?? 0),
  );
  const duration = Number(entries[end]?.duration) || 0;
  const corrected = before === undefined ? 0 : Number(entries[end - 1]?.duration ?? before) - before;
  const excess = duration - seconds - corrected;
  const since = [...entries.slice(end).map((entry) => Number(entry.duration) || 0), now];
  const isCorrected = since.some((later, at) => at > 0 && later < since[at - 1]!); // also where more work followed
  return excess >= MINUTE && !isCorrected ? { duration, excess } : undefined;
}
