/*
 * Asks for the result of a step done before, with a button for each later result that its channel
 * can have, and hands the chosen outcome to the caller, which does the logging and sets `isBusy`.
 */
import { readOccurrence } from '#core/crm/readOccurrence.ts';
import type { LeadOutcome, OpenResult } from '#core/records/lead.ts';
import { StepButton } from './StepButton.tsx';
import { laterResultsOf } from './stepChoices.ts';

interface EarlierStepProps {
  readonly earlier: OpenResult;
  readonly isBusy: boolean;
  readonly onAnswer: (outcome: LeadOutcome) => void;
}

/** Asks what came of an earlier step. */
export function EarlierStep({ earlier, isBusy, onAnswer }: EarlierStepProps) {
  const { channel, label, occurred_at } = earlier;
  // Undefined where the date can't be read, and words such as "on Thu, Nov 20" are then left out.
  const day = readOccurrence(occurred_at)?.format('ddd, MMM D');
  return (
    <div className="flex flex-wrap items-center gap-2 border-b border-line px-4 py-3">
      <p className="min-w-0 flex-[1_1_260px] wrap-anywhere">
        Before this — <bdi className="font-semibold">{label || channel}</bdi>
        {day && ` on ${day}`}. Did anything come back?
      </p>
      <span className="flex flex-wrap gap-2">
        {laterResultsOf(channel).map(([answer, outcome]) => (
          <StepButton key={answer} className="btn-secondary btn-sm" isBusy={isBusy} onPress={() => onAnswer(outcome)}>
            {answer}
          </StepButton>
        ))}
      </span>
    </div>
  );
}
