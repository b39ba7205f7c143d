import type { FinanceAnswers } from '#core/records/finances.ts';
import type { AnswerView } from '../answerView.ts';

/** From earned over invoiced to collected, and what is owed. */
export const MoneyFlowAnswer: AnswerView<FinanceAnswers['wheres_the_money']> = () => null;
