import type { Answers } from '../channels.ts';
import type { Host } from '../host.ts';

/** Runs coding agents on tasks, one for each task. */
export function createAgentRunner(_host: Host) {
  const answers = {
    'claude-start-session': () => notYet(),
    'claude-stop-session': () => notYet(),
    'claude-get-status': () => notYet(),
    'claude-get-running-sessions': () => notYet(),
    'claude-get-enabled': () => notYet(),
    'claude-set-enabled': () => notYet(),
  } satisfies Partial<Answers>;
  /** Ends all of them, and gives their tasks free. */
  const stopAll = async () => {};
  return { answers, stopAll };
}

function notYet(): never {
  throw new Error('Not built yet');
}
