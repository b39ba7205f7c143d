import { RotateCw } from 'lucide-react';
import { TextWithAmounts } from '#components/presentation/TextWithAmounts.tsx';
import { dropHeldEnter } from '#ui/keyboard/dropHeldEnter.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import type { FinanceQuestionKey } from '../financeQuestions.tsx';
import { AnswerFeedback } from './AnswerFeedback.tsx';
import { type Exchange, OWN_WORDS } from './exchange.ts';
import { formatAnswerAge } from './formatAnswerAge.ts';

interface AnswerProps {
  readonly exchange: Exchange;
  /** Sends the question again, in its place. */
  readonly onRetry: () => void;
  /** Asks a suggested question once more. */
  readonly onRerun: (key: FinanceQuestionKey) => void;
}

/** A question at the right, and below it what came of it. */
export function Answer({ exchange, onRetry, onRerun }: AnswerProps) {
  const { key, question, outcome } = exchange;
  const isOwnWords = key === OWN_WORDS;
  return (
    <article
      aria-busy={!outcome}
      tabIndex={-1} // keeps the focus of a button that goes
      className="outline-none"
    >
      <h2 className="mb-2.5 ml-auto w-fit max-w-[70%] rounded-card bg-primary-tint px-3.5 py-1.5 font-medium wrap-anywhere max-md:max-w-[88%]">
        {question}
      </h2>
      <div className="max-w-[960px]">
        {/* It is there before its text changes, so that screen readers say it. */}
        <div role="status">
          {!outcome && (
            <p className="flex items-center gap-2 text-ink-3">
              <Spinner />
              {isOwnWords ? 'Thinking…' : 'Computing…'}
            </p>
          )}
          {outcome && 'words' in outcome && (
            <p className="max-w-[600px] wrap-anywhere whitespace-pre-wrap">
              <TextWithAmounts text={outcome.words} />
            </p>
          )}
          {outcome && 'figures' in outcome && <span className="tlm-sr">{`${question} Answered.`}</span>}
        </div>
        {outcome && 'figures' in outcome && outcome.figures}
        {outcome && 'failure' in outcome && (
          <FailureNotice onRetry={onRetry}>
            <TextWithAmounts text={outcome.failure} />
          </FailureNotice>
        )}
        {outcome && 'computedAt' in outcome && (
          <footer className="mt-2.5 flex flex-wrap items-center gap-x-4 gap-y-1 text-11 text-ink-3">
            <span>{`${isOwnWords ? 'Answered' : 'Data from'} ${formatAnswerAge(outcome.computedAt)}`}</span>
            {key !== OWN_WORDS && (
              <button
                type="button"
                className="tlm-target flex items-center gap-1 text-12 font-medium text-primary-ink hover:underline"
                onKeyDown={dropHeldEnter}
                onClick={({ detail }) => detail > 1 || onRerun(key)} // a double click asks once
              >
                <RotateCw className="tlm-i tlm-i-12" />
                Rerun
              </button>
            )}
            <AnswerFeedback questionKey={key} questionText={question} />
          </footer>
        )}
      </div>
    </article>
  );
}
