import type { FinanceAnswers } from '#core/records/finances.ts';
import type { AnswerView } from '../answerView.ts';

/** How clients are doing, the worst first. */
export const ClientHealthAnswer: AnswerView<FinanceAnswers['client_health']> = () => null;
