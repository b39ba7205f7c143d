import { useContext, useEffectEvent, useLayoutEffect, useRef } from 'react';
import { askBeforeLeaving, isStillAsked, type Question } from '#core/navigation/leavePage.ts';
import { askToDiscard, type LossWords } from '../dialogs/askToDiscard.ts';
import { FadingMs } from '../overlay/FadeOut.tsx';

/**
 * The handler that closes a form: it asks first when something typed would be lost. So does every step to another page,
 * and closing the window. While the form is saved no link can be pressed: it is the save that leads to another page.
 */
export function useUnsavedChangesGuard(
  isDirty: boolean,
  close: () => void,
  words?: LossWords,
  isSaving = false,
): () => void {
  const question = useRef<Question>(undefined);
  const isOpen = useContext(FadingMs) === undefined;
  const ask = useEffectEvent((onConfirm: () => void, onCancel: () => void) =>
    askToDiscard({ onConfirm, onCancel }, words),
  );

  useLayoutEffect(() => {
    if (!isDirty || !isOpen) return;
    let isAsking = false; // Back may be pressed while the question is open already
    const askOnce: Question = (goOn, isByLink) => {
      if (isSaving && isByLink) return goOn();
      if (!isAsking) ask(goOn, () => (isAsking = false));
      isAsking = true;
    };
    question.current = askOnce;
    return askBeforeLeaving(askOnce);
  }, [isDirty, isOpen, isSaving]);

  return () => {
    if (question.current && isStillAsked(question.current)) question.current(close);
    else close();
  };
}
