import type { Answers } from '../channels.ts';
import type { Settings } from '../settings.ts';

/** What the page asks of changed files: to list, commit, stash or discard them. */
export function workTreeAnswers(_settings: Settings) {
  return {
    'git-get-current-branches': () => notYet(),
    'git-get-available-branches-remotes': () => notYet(),
    'git-check-uncommitted-changes': () => notYet(),
    'git-commit-changes': () => notYet(),
    'git-stash-changes': () => notYet(),
    'git-discard-files': () => notYet(),
    'git-stash-files': () => notYet(),
  } satisfies Partial<Answers>;
}

function notYet(): never {
  throw new Error('Not built yet');
}
