import { createContext, useContext, useState } from 'react';
import { isStillAsked, type Question } from '#core/navigation/leavePage.ts';

/** What the forms within a frame ask before something else takes their place. */
export const FrameQuestions = createContext<Set<Question> | undefined>(undefined);

/** The frame around this one asks the same. */
class WithinFrame extends Set<Question> {
  private readonly outer: Set<Question> | undefined;
  constructor(outer: Set<Question> | undefined) {
    super();
    this.outer = outer;
  }
  override add(question: Question): this {
    this.outer?.add(question);
    return super.add(question);
  }
  override delete(question: Question): boolean {
    this.outer?.delete(question);
    return super.delete(question);
  }
}

/**
 * For a frame that shows one record after the other while the page stays. Its content lies in `FrameQuestions`; `guard`
 * takes a step at once, unless a form there, with its `useUnsavedChangesGuard`, would lose something typed.
 */
export function useGuardedSteps() {
  const outer = useContext(FrameQuestions);
  const [questions] = useState(() => new WithinFrame(outer));
  const guard = (step: () => void) => {
    const latest = [...questions].findLast(isStillAsked);
    if (latest) latest(step);
    else step();
  };
  return { questions, guard };
}
