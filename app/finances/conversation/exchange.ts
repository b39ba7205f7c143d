import type { FinanceQuestionKey } from '../financeQuestions.tsx';
import type { Outcome } from './outcome.ts';

/** Stands in the place of a suggested question's key. */
export const OWN_WORDS = 'freetext';

/** A question with its answer. */
export interface Exchange {
  readonly id: string;
  readonly key: FinanceQuestionKey | typeof OWN_WORDS;
  readonly question: string;
  /** Sends it. Nothing comes of it when the person has signed out meanwhile. */
  readonly ask: () => Promise<Outcome | undefined>;
  /** None while it is asked. */
  readonly outcome?: Outcome;
}
