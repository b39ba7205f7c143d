import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { usePlannerState } from './state/PlannerState.ts';

/** Stands where planned work would, when plan or tasks could not be loaded. */
export function PlanNotice() {
  const { planFailure, taskFailure } = usePlannerState();
  const failure = planFailure ?? taskFailure;
  if (!failure) return null;
  return (
    <FailureNotice className="flex-none" onRetry={failure.retry}>
      {failure.text}
    </FailureNotice>
  );
}
