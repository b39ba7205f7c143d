import { useRef } from 'react';
import { useIsOpen } from '../overlay/useIsOpen.ts';
import type { ConfirmOptions } from './confirmDelete.tsx';
import { confirmed } from './confirmed.ts';

/** A question of which the message says all that the person has to know. */
export type Question = ConfirmOptions & { readonly message: string };

/**
 * Gives what asks, if there is a question, and resolves to whether to go on. Who tries again isn't asked the same again, and
 * who has closed the form meanwhile doesn't go on.
 */
export function useAskOnce(): (question: Question | undefined) => Promise<boolean> {
  const agreed = useRef(new Set<string>());
  const isOpen = useIsOpen();
  return async (question) => {
    if (!isOpen()) return false;
    if (!question || agreed.current.has(question.message)) return true;
    const isMeant = await confirmed(question);
    if (isMeant) agreed.current.add(question.message);
    return isMeant;
  };
}
