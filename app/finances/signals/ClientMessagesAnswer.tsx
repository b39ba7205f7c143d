import type { FinanceAnswers } from '#core/records/finances.ts';
import type { AnswerView } from '../answerView.ts';

/** Messages of clients without a reply. */
export const ClientMessagesAnswer: AnswerView<FinanceAnswers['client_messages_need_action']> = () => null;
