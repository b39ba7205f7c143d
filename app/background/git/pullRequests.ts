import type { Answers } from '../channels.ts';
import type { Settings } from '../settings.ts';

/** Publishes a task's branch, and opens or updates its pull requests. */
export function pullRequestAnswers(_settings: Settings) {
  return {
    'git-create-pr': () => notYet(),
    'git-update-pr': () => notYet(),
  } satisfies Partial<Answers>;
}

function notYet(): never {
  throw new Error('Not built yet');
}
