import type { ReactNode } from 'react';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { NO_ANSWER } from '#core/api/noAnswer.ts';
import type { ServiceFailure } from '#core/records/result.ts';

/** What became of a question: figures, words of the assistant, or why there is no answer. */
export type Outcome =
  | { readonly figures: ReactNode; readonly computedAt: string }
  | { readonly words: string; readonly computedAt: string }
  | { readonly failure: string };

export const whyUnanswered = (failure: ServiceFailure, otherwise = 'Request failed'): string =>
  `Couldn't answer: ${failure.message || (isUnanswered(failure) ? NO_ANSWER : otherwise)}`;
