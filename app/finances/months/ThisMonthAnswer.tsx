import type { FinanceAnswers } from '#core/records/finances.ts';
import type { AnswerView } from '../answerView.ts';

/** What was billed this month, and where that leads. */
export const ThisMonthAnswer: AnswerView<FinanceAnswers['this_month']> = () => null;
