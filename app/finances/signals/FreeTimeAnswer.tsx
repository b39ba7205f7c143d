import type { FinanceAnswers } from '#core/records/finances.ts';
import type { AnswerView } from '../answerView.ts';

/** Projects with the owner's time on no invoice. */
export const FreeTimeAnswer: AnswerView<FinanceAnswers['free_time']> = () => null;
