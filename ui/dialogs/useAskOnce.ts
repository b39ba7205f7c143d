import { useRef } from 'react';
import type { ConfirmOptions } from './confirmDelete.tsx';
import { confirmed } from './confirmed.ts';

/** A question of which the message says all that the person has to know. */
export type Question = ConfirmOptions & { readonly message: string };

/** Gives what asks, if there is a question, and resolves to whether to go on. Who tries again isn't asked the same again. */
export function useAskOnce(): (question: Question | undefined) => Promise<boolean> {
  const agreed = useRef(new Set<string>());
  return async (question) => {
    if (!question || agreed.current.has(question.message)) return true;
    const isMeant = await confirmed(question);
    if (isMeant) agreed.current.add(question.message);
    return isMeant;
  };
}
