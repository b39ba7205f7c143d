import type { FinanceAnswers } from '#core/records/finances.ts';
import type { AnswerView } from '../answerView.ts';

/** Contracts that need a look. */
export const AtRiskAnswer: AnswerView<FinanceAnswers['at_risk']> = () => null;
