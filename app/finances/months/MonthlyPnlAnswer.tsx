import type { FinanceAnswers } from '#core/records/finances.ts';
import type { AnswerView } from '../answerView.ts';

/** Profit and loss of a month. */
export const MonthlyPnlAnswer: AnswerView<FinanceAnswers['monthly_pnl']> = () => null;
