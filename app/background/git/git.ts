import { runProgram } from '../runProgram.ts';

/** Nobody sits before a terminal to answer a question or to leave an editor. */
const ASKING_NOBODY = {
  GIT_TERMINAL_PROMPT: '0',
  GIT_EDITOR: ':',
  GIT_SEQUENCE_EDITOR: ':',
  GIT_PAGER: 'cat',
  GH_PROMPT_DISABLED: '1',
  GH_NO_UPDATE_NOTIFIER: '1',
  GH_PAGER: 'cat',
  NO_COLOR: '1',
};

/** A file's name is itself, also when it looks like a pattern. */
const TAKEN_LITERALLY = { GIT_LITERAL_PATHSPECS: '1' };

const FETCH_TIMEOUT_MS = 60_000;

/** Runs git in a repository's folder and resolves to what it printed. */
export function git(folder: string, ...args: readonly string[]): Promise<string> {
  return runProgram('git', args, { folder, env: { ...ASKING_NOBODY, ...TAKEN_LITERALLY } });
}

/** As `git`, for what only reads: it never stands in the way of a change. */
export function readGit(folder: string, ...args: readonly string[]): Promise<string> {
  return runProgram('git', args, {
    folder,
    env: { ...ASKING_NOBODY, ...TAKEN_LITERALLY, GIT_OPTIONAL_LOCKS: '0' },
  });
}

/** Learns what the remote has, and what it has no more. A remote that does not answer is given up. */
export async function fetchRemote(folder: string, remote: string): Promise<void> {
  await runProgram('git', ['fetch', '--prune', '--', remote], {
    folder,
    env: ASKING_NOBODY,
    timeoutMs: FETCH_TIMEOUT_MS,
  });
}

/** Runs GitHub's own program in a repository's folder. */
export function gh(folder: string, ...args: readonly string[]): Promise<string> {
  return runProgram('gh', args, { folder, env: ASKING_NOBODY });
}
