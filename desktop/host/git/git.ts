import { existsSync, realpathSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { runProgram, type RunOptions } from '../programs/runProgram.ts';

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
  LANGUAGE: 'en', // we look for words in what git says
};

/** A program that was started by a git hook is told of that hook's repository, which is none of ours. */
const NO_OTHER_REPOSITORY = { GIT_DIR: undefined, GIT_WORK_TREE: undefined, GIT_INDEX_FILE: undefined };

const READING = {
  GIT_OPTIONAL_LOCKS: '0',
  /** A file's name is itself, also when it looks like a pattern. */
  GIT_LITERAL_PATHSPECS: '1',
};

/** For a fetch, and for what is asked of GitHub. */
export const ANSWER_TIMEOUT_MS = 60_000;

/**
 * Runs git in a repository's folder and resolves to what it printed. Names of files go to it by `gitWith`, as input: as
 * arguments they are patterns, and must be, since the repository's hooks work under the same settings.
 */
export function git(folder: string, ...args: readonly string[]): Promise<string> {
  return gitWith(folder, {}, ...args);
}

/** As `git`, for what only reads: it never stands in the way of a change, and takes names of files as they are. */
export function readGit(folder: string, ...args: readonly string[]): Promise<string> {
  return gitWith(folder, { env: READING }, ...args);
}

/** As `git`, with something to read or an environment of its own. */
export async function gitWith(
  folder: string,
  options: Omit<RunOptions, 'folder'>,
  ...args: readonly string[]
): Promise<string> {
  try {
    return await runProgram('git', args, { ...options, folder, env: { ...environmentIn(folder), ...options.env } });
  } catch (error) {
    if (existsSync(join(folder, '.git'))) throw error;
    throw new Error(`${folder} is no repository. If it lies within one, enter that one's folder in the settings.`);
  }
}

/** Runs GitHub's own program in a repository's folder. One that does not answer is given up. */
export async function gh(folder: string, ...args: readonly string[]): Promise<string> {
  return runProgram('gh', args, { folder, env: environmentIn(folder), timeoutMs: ANSWER_TIMEOUT_MS });
}

/** A folder that is no repository must not pass for the one around it, which may be all that a person has. */
function environmentIn(folder: string) {
  const around = dirname(realpathSync.native(folder));
  return { ...ASKING_NOBODY, ...NO_OTHER_REPOSITORY, GIT_CEILING_DIRECTORIES: around };
}
