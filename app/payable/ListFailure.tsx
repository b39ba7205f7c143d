import { NO_ANSWER } from '#core/api/noAnswer.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { useChoiceName } from './useChoiceName.ts';
import type { PayableList } from './usePayableList.ts';

interface ListFailureProps {
  /** "payments" */
  readonly what: string;
  readonly list: PayableList;
}

/** Says that a list could not be loaded, why, and whose stands there instead. */
export function ListFailure({ what, list: { failure, answer, isStale, reload } }: ListFailureProps) {
  const nameOf = useChoiceName();
  const sentences = [
    `Couldn't load the ${what}.`,
    failure !== NO_ANSWER && failure,
    answer && isStale && `You still see those of ${nameOf(answer.choice)}.`,
  ];
  return <FailureNotice onRetry={reload}>{sentences.filter(Boolean).join(' ')}</FailureNotice>;
}
