import { NO_ANSWER } from '#core/api/noAnswer.ts';
import { asSentence } from '#core/lib/asSentence.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';

interface ReportFailureProps {
  /** "worker payouts" */
  readonly what: string;
  readonly failure: string;
  /** What the figures below it belong to, where there are any. */
  readonly shown: string | undefined;
  readonly onRetry: () => unknown;
}

/** Says that a report could not be loaded, why, and which one stands there instead. */
export function ReportFailure({ what, failure, shown, onRetry }: ReportFailureProps) {
  const sentences = [
    `Couldn't load ${what}.`,
    failure !== NO_ANSWER && asSentence(failure),
    shown !== undefined && `You still see ${shown}.`,
  ];
  return <FailureNotice onRetry={onRetry}>{sentences.filter(Boolean).join(' ')}</FailureNotice>;
}
