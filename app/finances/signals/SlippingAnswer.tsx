import type { FinanceAnswers } from '#core/records/finances.ts';
import type { AnswerView } from '../answerView.ts';

/** Clients that bring in less than before. */
export const SlippingAnswer: AnswerView<FinanceAnswers['slipping']> = () => null;
