import { PlanNotice } from './PlanNotice.tsx';
import { QuickCreateBar } from './QuickCreateBar.tsx';
import { CalendarLink } from './schedule/CalendarLink.tsx';
import { PlannerSchedule } from './schedule/PlannerSchedule.tsx';
import { TodaySections } from './sections/TodaySections.tsx';
import { usePlannerActions, usePlannerState } from './state/PlannerState.ts';

/** Today by the hour, beside what wants attention. */
export function TodayLayout() {
  const { today, isCalendarConnected, isLoadingPlan, isLoadingCommitments, planFailure, taskFailure } =
    usePlannerState();
  const { commitmentCreated } = usePlannerActions();
  return (
    <div className="plan-today">
      <div className="plan-today-hours">
        <PlannerSchedule date={today} />
        {isCalendarConnected !== undefined && (
          <p className="mt-2 flex items-center gap-2 text-12 text-ink-2">
            {isCalendarConnected ? (
              <>
                <i className="tlm-dot text-success" />
                Calendar connected
                <span aria-hidden="true">·</span>
                <CalendarLink>Manage</CalendarLink>
              </>
            ) : (
              <CalendarLink>Connect Google Calendar</CalendarLink>
            )}
          </p>
        )}
      </div>
      <div className="min-w-0 space-y-3">
        <QuickCreateBar onCommitmentCreated={commitmentCreated} />
        <PlanNotice failure={planFailure ?? taskFailure} />
        {isLoadingPlan || isLoadingCommitments ? (
          <div aria-busy="true" aria-label="Loading" className="tlm-skeleton h-50" />
        ) : (
          <TodaySections />
        )}
      </div>
    </div>
  );
}
