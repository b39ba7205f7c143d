import type { FinanceAnswers } from '#core/records/finances.ts';
import type { AnswerView } from '../answerView.ts';

/** Clients and contracts on their way. */
export const PipelineAnswer: AnswerView<FinanceAnswers['pipeline']> = () => null;
