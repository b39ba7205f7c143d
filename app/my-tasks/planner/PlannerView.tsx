import './planner.css';
import { AvatarSkeleton } from '#components/people/AvatarSkeleton.tsx';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import type { MyTasksViewProps } from '../useMyTasks.ts';
import { BoardLayout } from './BoardLayout.tsx';
import { PlannerActionsContext, PlannerStateContext } from './state/PlannerState.ts';
import { useLoadedPlanner } from './state/useLoadedPlanner.ts';

interface PlannerViewProps extends MyTasksViewProps {
  /** "board" has days and what is not on them yet; "planner" is today's hours beside what wants attention. */
  readonly layout: 'board' | 'planner';
  /** Today alone, without what leads to other days. */
  readonly pinnedToday?: boolean;
}

/** The person's days, and what they mean to do on them. */
export function PlannerView({ layout, pinnedToday = false, ...page }: PlannerViewProps) {
  const isBoard = layout === 'board';
  const { state, actions, request } = useLoadedPlanner({ ...page, hasPool: isBoard, isPinned: pinnedToday });
  if (page.pages.isLoading) {
    return (
      <div aria-busy="true" className="space-y-2">
        {[1, 2, 3].map((row) => (
          <AvatarSkeleton key={row} width="100%" height={65} />
        ))}
      </div>
    );
  }
  return (
    <PlannerActionsContext value={actions}>
      <PlannerStateContext value={state}>
        {request.failure !== undefined && (
          <FailureNotice className="mb-3" onRetry={request.reload}>
            {request.failure}
          </FailureNotice>
        )}
        {isBoard && <BoardLayout isPinned={pinnedToday} />}
      </PlannerStateContext>
    </PlannerActionsContext>
  );
}
