import { readGit } from '../git.ts';

/** What is checked out. */
export interface Head {
  /** None while no branch is. */
  readonly branch: string | undefined;
  /** None before the first. */
  readonly commit: string | undefined;
}

export async function readHead(folder: string): Promise<Head> {
  const ask = async (...args: readonly string[]) =>
    (await readGit(folder, ...args).catch(() => '')).trim() || undefined;
  const [ref, commit] = await Promise.all([
    ask('symbolic-ref', '--quiet', 'HEAD'),
    ask('rev-parse', '--verify', '--quiet', 'HEAD'),
  ]);
  return { branch: ref?.replace(/^refs\/heads\//, ''), commit };
}
