import type { FinanceAnswers } from '#core/records/finances.ts';
import type { AnswerView } from '../answerView.ts';

/** Tasks that wait for a client. */
export const WaitingOnClientAnswer: AnswerView<FinanceAnswers['waiting_on_client']> = () => null;
