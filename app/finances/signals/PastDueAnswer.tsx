import type { FinanceAnswers } from '#core/records/finances.ts';
import type { AnswerView } from '../answerView.ts';

/** Who owes money past its day. */
export const PastDueAnswer: AnswerView<FinanceAnswers['past_due']> = () => null;
