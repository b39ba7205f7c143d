import { readInstant } from '#core/lib/time.ts';
import type { Timer, TimerHistoryEntry } from '#core/records/timer.ts';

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
 * then, or where somebody has corrected the timer since.
 */
export function timeAfterClick(
  { duration: now }: Pick<Timer, 'duration'>,
  history: readonly TimerHistoryEntry[],
  { seconds, start }: { readonly seconds: number; readonly start: number | undefined },
): LateEnd | undefined {
  const end = history
    .toSorted((one, other) => one.id - other.id)
    .find(({ status, updated_at }) => status !== 'running' && (readInstant(updated_at)?.valueOf() ?? 0) > (start ?? 0));
  const duration = Number(end?.duration) || 0;
  const excess = duration - seconds;
  return excess >= MINUTE && now >= duration ? { duration, excess } : undefined;
}
