import type { FinanceAnswers } from '#core/records/finances.ts';
import type { AnswerView } from '../answerView.ts';

/** Whether what comes in each month covers the overhead. */
export const BreakEvenAnswer: AnswerView<FinanceAnswers['break_even']> = () => null;
