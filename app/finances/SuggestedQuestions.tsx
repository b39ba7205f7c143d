/*
 * Lists the finance questions as buttons and reports the key of the one that is clicked. It
 * doesn't know the answers or which question is open; that is up to the owner of onAsk. The
 * buttons stand in the order in which FINANCE_QUESTIONS declares them.
 */
import { dropHeldEnter } from '#ui/keyboard/dropHeldEnter.ts';
import { FINANCE_QUESTIONS, type FinanceQuestion, type FinanceQuestionKey } from './financeQuestions.tsx';

interface SuggestedQuestionsProps {
  readonly onAsk: (key: FinanceQuestionKey) => void;
}

/**
 * Keyed by the period of a question, so a new kind of period doesn't compile until it has a text
 * here.
 */
const PERIODS: Readonly<Record<FinanceQuestion['period'], string>> = {
  month: 'Respects the Month picker',
  now: "Always current — the Month picker doesn't apply here",
};

/** A list beside the answers, a few lines above them, or on phones a row that scrolls sideways. */
export function SuggestedQuestions({ onAsk }: SuggestedQuestionsProps) {
  // Object.entries types its keys as plain strings; the cast gives onAsk the key type it needs.
  const questions = Object.entries(FINANCE_QUESTIONS) as [FinanceQuestionKey, FinanceQuestion][];
  return (
    <section aria-labelledby="suggested-questions" className="finance-questions tlm-card tlm-scrollbar">
      <h2 id="suggested-questions" className="text-14 font-semibold">
        Suggested questions
      </h2>
      {questions.map(([key, { label, icon: Icon, period }]) => (
        <button
          key={key}
          type="button"
          title={PERIODS[period]}
          onKeyDown={dropHeldEnter}
          onClick={({ detail }) => detail > 1 || onAsk(key)} // a double click asks once
        >
          <Icon className="tlm-i" />
          <span>{label}</span>
          {period === 'now' && <small>· as of now</small>}
        </button>
      ))}
    </section>
  );
}
