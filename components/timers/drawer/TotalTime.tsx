/*
 * Adds up the timers it is given with sumWork, at the moment that useClock gives, and shows the
 * time and the pay of that one result, so that both figures belong to the same instant.
 */
import { timeToString } from '#core/lib/durations.ts';
import type { Timer } from '#core/records/timer.ts';
import { Money } from '../../presentation/Money.tsx';
import { useClock } from '../useClock.ts';
import { sumWork } from './sumWork.ts';

/** The time on all of the timers together, running on with them, and what it earns. */
export function TotalTime({ timers }: { readonly timers: readonly Timer[] }) {
  // One running timer is enough for true; an empty list gives false.
  const moment = useClock(timers.some(({ status }) => status === 'running'));
  const { seconds, pay } = sumWork(timers, moment);
  return (
    <div className="flex h-11 flex-none items-center gap-2.5 border-y border-line px-4 text-13 text-ink-2">
      <span className="flex-1">Total Time</span>
      <span className="tlm-num text-16 font-semibold text-ink">{timeToString(seconds, true)}</span>
      <Money amount={pay} kind="workerRate" className="tlm-badge badge-success text-12" />
    </div>
  );
}
