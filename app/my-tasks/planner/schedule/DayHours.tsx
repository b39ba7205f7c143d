import { usePlannerActions, usePlannerState } from '../state/PlannerState.ts';
import { PlannerSchedule } from './PlannerSchedule.tsx';

const NONE: readonly never[] = [];

/** The hours of a planned day, beside what stands on it. */
export function DayHours({ date }: { readonly date: string }) {
  const { planner, isLoadingPlan } = usePlannerState();
  const { saveBlocks } = usePlannerActions();
  if (isLoadingPlan) return <p className="plan-hours text-12 text-ink-3">Loading…</p>;
  return (
    <div className={`plan-hours ${planner ? '' : 'is-off'}`}>
      <PlannerSchedule
        date={date}
        initialBlocks={planner?.blocks[date] ?? NONE}
        onPersist={(day, blocks) => void saveBlocks(day, blocks)}
        hideHeader
      />
    </div>
  );
}
