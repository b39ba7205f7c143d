import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { SkeletonRows } from '#ui/loading/SkeletonRows.tsx';
import type { MyTasksViewProps } from '../useMyTasks.ts';
import { BoardLayout } from './BoardLayout.tsx';
import { PlannerDialogs } from './PlannerDialogs.tsx';
import { CalendarLink } from './schedule/CalendarLink.tsx';
import { PlannerActionsContext, PlannerStateContext } from './state/PlannerState.ts';
import { useLoadedPlanner } from './state/useLoadedPlanner.ts';
import { TodayLayout } from './TodayLayout.tsx';

interface PlannerViewProps extends MyTasksViewProps {
  /** "board" has days and what is not on them yet; "planner" is today's hours beside what wants attention. */
  readonly layout: 'board' | 'planner';
  /** Today alone, without what leads to other days. */
  readonly pinnedToday?: boolean;
}

/** The person's days, and what they mean to do on them. */
export function PlannerView({ layout, pinnedToday = false, ...page }: PlannerViewProps) {
  const isBoard = layout === 'board';
  const { state, actions, dialogs } = useLoadedPlanner({ ...page, hasPool: isBoard, isPinned: pinnedToday });
  const { isLoading, data, failure, reload } = page.pages;
  const { calendarFailure } = state;
  if (isLoading) {
    return (
      <div aria-busy="true">
        <SkeletonRows count={3} height={65} />
      </div>
    );
  }
  return (
    <PlannerActionsContext value={actions}>
      <PlannerStateContext value={state}>
        {data && failure !== undefined && (
          <FailureNotice className="mb-3" onRetry={reload}>
            {failure}
          </FailureNotice>
        )}
        {calendarFailure && (
          <FailureNotice className="mt-3" onRetry={calendarFailure.retry}>
            {calendarFailure.text} <CalendarLink>Connected calendars</CalendarLink>
          </FailureNotice>
        )}
        {isBoard && <BoardLayout isPinned={pinnedToday} />}
        {!isBoard && <TodayLayout />}
        <PlannerDialogs {...dialogs} />
      </PlannerStateContext>
    </PlannerActionsContext>
  );
}
