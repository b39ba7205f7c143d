import { QuickCreateBar } from '#components/commitments/dialogs/QuickCreateBar.tsx';
import { useIsGuest } from '#components/people/useIsGuest.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { PlanNotice } from './PlanNotice.tsx';
import { DaySchedule } from './schedule/DaySchedule.tsx';
import { TodaySections } from './sections/TodaySections.tsx';
import { useTodaySections } from './sections/useTodaySections.ts';
import { usePlannerActions, usePlannerState } from './state/PlannerState.ts';

const NONE: readonly never[] = [];

/** Today by the hour, beside what wants attention. */
export function TodayLayout() {
  const { today, tasks, commitments, events, isCalendarConnected, isLoadingPlan, planFailure, taskFailure } =
    usePlannerState();
  const { startTimer, showCommitment, commitmentCreated } = usePlannerActions();
  const isGuest = useIsGuest();
  const projects = useSelect('projects', (rows) => rows);
  const sections = useTodaySections();
  return (
    <div className="plan-today">
      <div className="plan-today-hours">
        <DaySchedule
          todayTasks={tasks}
          commitments={commitments}
          projects={projects}
          calendarEvents={events.get(today) ?? NONE}
          onStartTimer={isGuest ? undefined : (request) => void startTimer(request)}
          onEditCommitment={showCommitment}
        />
        {isCalendarConnected && (
          <p className="mt-2 flex items-center gap-2 text-12 text-ink-2">
            <i className="tlm-dot text-success" />
            Calendar connected
          </p>
        )}
      </div>
      <div className="min-w-0 space-y-3">
        <QuickCreateBar onCommitmentCreated={commitmentCreated} />
        <PlanNotice failure={planFailure ?? taskFailure} />
        {isLoadingPlan ? (
          <div aria-busy="true" aria-label="Loading" className="tlm-skeleton h-50" />
        ) : (
          <TodaySections sections={sections} />
        )}
      </div>
    </div>
  );
}
