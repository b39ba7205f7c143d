import { ReportFailure } from '#components/reports/ReportFailure.tsx';
import { useChoiceName } from './useChoiceName.ts';
import type { PayableList } from './usePayableList.ts';

interface ListFailureProps {
  /** "payments" */
  readonly what: string;
  readonly list: PayableList;
}

/** Says that a list could not be loaded, and whose stands there instead. */
export function ListFailure({ what, list: { failure = '', answer, isStale, reload } }: ListFailureProps) {
  const nameOf = useChoiceName();
  const shown = answer && isStale ? `those of ${nameOf(answer.choice)}` : undefined;
  return <ReportFailure what={`the ${what}`} failure={failure} shown={shown} onRetry={reload} />;
}
