import { useIsGuest } from '#components/people/useIsGuest.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { usePlannerActions, usePlannerState } from '../state/PlannerState.ts';
import { DaySchedule } from './DaySchedule.tsx';

const NONE: readonly never[] = [];

/** The hours of a planned day, beside what stands on it. */
export function DayHours({ date }: { readonly date: string }) {
  const { planner, isLoadingPlan, tasks, waitingTasks, commitments, events } = usePlannerState();
  const { saveBlocks, startTimer, showCommitment } = usePlannerActions();
  const isGuest = useIsGuest();
  const projects = useSelect('projects', (all) => all);
  if (isLoadingPlan) return <p className="plan-hours text-12 text-ink-3">Loading…</p>;
  return (
    <div className={`plan-hours ${planner ? '' : 'is-off'}`}>
      <DaySchedule
        date={date}
        initialBlocks={planner?.blocks[date] ?? NONE}
        onPersist={(day, blocks) => void saveBlocks(day, blocks)}
        todayTasks={tasks}
        lookupTasks={waitingTasks}
        commitments={commitments}
        projects={projects}
        calendarEvents={events.get(date) ?? NONE}
        hideHeader
        onStartTimer={isGuest ? undefined : (request) => void startTimer(request)}
        onEditCommitment={showCommitment}
      />
    </div>
  );
}
