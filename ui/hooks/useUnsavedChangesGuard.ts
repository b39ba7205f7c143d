import { createContext, useCallback, useContext, useEffectEvent, useLayoutEffect, useRef } from 'react';
import { askBeforeLeaving, isStillAsked, type Question } from '#core/navigation/leavePage.ts';
import { askToDiscard, type LossWords } from '../dialogs/askToDiscard.ts';
import { FadingMs } from '../overlay/FadeOut.tsx';
import { FrameQuestions } from './useGuardedSteps.ts';

/** True around what stays while the page leads through its views, such as tabs, and false again within these. */
export const OutlivesViews = createContext(false);

/**
 * Gives what takes a step away from a form, such as closing it: it asks first when something typed would be lost. So does
 * every step to another page, and closing the window. While the form is saved no link can be pressed: it is the save that
 * leads to another page.
 */
export function useUnsavedChangesGuard(
  isDirty: boolean,
  words?: LossWords,
  isSaving = false,
  /** The person gives up what was typed. */
  onDiscard?: () => void,
): (step: () => void) => void {
  const question = useRef<Question>(undefined);
  const isOpen = useContext(FadingMs) === undefined;
  const frame = useContext(FrameQuestions);
  const outlivesViews = useContext(OutlivesViews);
  const ask = useEffectEvent((answers: Parameters<typeof askToDiscard>[0]) => askToDiscard(answers, words));
  const discard = useEffectEvent(() => onDiscard?.());

  useLayoutEffect(() => {
    if (!isDirty || !isOpen) return;
    let isAsking = false; // Back may be pressed while the question is open already
    let withdraw = () => {};
    const askOnce: Question = (goOn, isByLink) => {
      if (isSaving && isByLink) return goOn();
      if (isAsking) return;
      isAsking = true;
      const onCancel = () => void (isAsking = false);
      const onConfirm = () => {
        isAsking = false; // the form may stay all the same
        discard();
        goOn();
      };
      withdraw = ask({ onConfirm, onCancel });
    };
    question.current = askOnce;
    const forget = askBeforeLeaving(askOnce, outlivesViews);
    frame?.add(askOnce);
    return () => {
      forget();
      frame?.delete(askOnce);
      queueMicrotask(withdraw); // saved or refused meanwhile, which the form tells; React is still drawing it
    };
  }, [isDirty, isOpen, isSaving, frame, outlivesViews]);

  return useCallback((step) => {
    if (question.current && isStillAsked(question.current)) question.current(step);
    else step();
  }, []);
}
