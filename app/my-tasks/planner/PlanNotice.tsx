import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import type { LoadFailure } from './state/PlannerState.ts';

/** Stands where planned work would, when that could not be loaded. */
export function PlanNotice({ failure }: { readonly failure: LoadFailure | undefined }) {
  if (!failure) return null;
  return (
    <FailureNotice className="flex-none" onRetry={failure.retry}>
      {failure.text}
    </FailureNotice>
  );
}
