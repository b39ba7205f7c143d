import { createContext, useState } from 'react';
import { isStillAsked, type Question } from '#core/navigation/leavePage.ts';

/** What the forms within a frame ask before something else takes their place. */
export const FrameQuestions = createContext<Set<Question> | undefined>(undefined);

/**
 * For a frame that shows one record after the other while the page stays. Its content lies in `FrameQuestions`; `guard`
 * takes a step at once, unless a form there, with its `useUnsavedChangesGuard`, would lose something typed.
 */
export function useGuardedSteps() {
  const [questions] = useState(() => new Set<Question>());
  const guard = (step: () => void) => {
    const latest = [...questions].findLast(isStillAsked);
    if (latest) latest(step);
    else step();
  };
  return { questions, guard };
}
