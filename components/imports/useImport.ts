import { useRef, useState } from 'react';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import type { ServiceFailure, ServiceResult } from '#core/records/result.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { useIsOpen } from '#ui/overlay/useIsOpen.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';

/** "projects" or "tasks" */
type Noun = string;

/**
 * Sends an import from a dialog that may be closed meanwhile: how it failed is told there, else in a toast. An answer may
 * be lost while the server does its work, and a second import would make everything twice.
 */
export function useImport(noun: Noun) {
  const isOpen = useIsOpen();
  const [isRunning, setIsRunning] = useState(false);
  const unclear = useRef<ServiceFailure>(undefined);

  async function run<Made extends object>(
    send: () => Promise<ServiceResult<Made>>,
    failureText: string,
  ): Promise<ServiceResult<Made>> {
    if (unclear.current && !(await confirmed(againWords(noun)))) return unclear.current as ServiceResult<Made>;
    setIsRunning(true);
    const answer = await send();
    setIsRunning(false);
    unclear.current = undefined;
    if (answer.success) return answer;
    const isUnclear = isUnanswered(answer);
    const failure = { ...answer, message: isUnclear ? unclearText(noun) : answer.message || failureText };
    if (isUnclear) unclear.current = failure;
    // Elsewhere, a reason alone would not say of what it is one.
    const told = isUnclear || !answer.message ? failure : { ...failure, message: `${failureText} ${answer.message}` };
    if (!isOpen()) toastFailure(told, failureText);
    return failure;
  }

  return {
    run,
    isRunning,
    isOpen,
    /** It is known by now what became of an import without an answer, so the next one needs no question. */
    settle: () => void (unclear.current = undefined),
  };
}

/** What to say when the server may have imported everything all the same. */
export const unclearText = (noun: Noun) =>
  `The server did not answer, so it isn't known whether the ${noun} were imported. Look for them before you import again.`;

const againWords = (noun: Noun) => ({
  title: `Import the ${noun} again?`,
  message: 'The first import may have gone through. Everything would then be there twice.',
  confirmLabel: 'Import again',
});
