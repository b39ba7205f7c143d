import type { Answers } from '../channels.ts';
import type { Settings } from '../settings.ts';

/** Puts the repositories of a project on a task's branch. */
export function checkoutAnswers(_settings: Settings) {
  return {
    'git-checkout-branch': () => notYet(),
    'git-force-checkout': () => notYet(),
  } satisfies Partial<Answers>;
}

function notYet(): never {
  throw new Error('Not built yet');
}
