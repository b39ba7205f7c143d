import { changeInTurn } from './changeInTurn.ts';
import { detectDefaultBranch } from './detectDefaultBranch.ts';
import { fetchRemote } from './fetchRemote.ts';
import type { Beginning } from './findBeginning.ts';
import { followRemote } from './followRemote.ts';
import { ANSWER_TIMEOUT_MS, git, gitWith, readGit } from './git.ts';
import { keepCommits } from './keepCommits.ts';
import { readHead } from './readHead.ts';
import { readRefs } from './readRefs.ts';
import { switchTo } from './runCheckout.ts';
import { submodulesAt, type Submodule } from './submodules.ts';

export interface CheckoutTarget {
  readonly folder: string;
  readonly branch: string;
  readonly remote: string;
  /** A new branch begins here; where others start when it is missing. */
  readonly baseBranch?: string;
}

/**
 * Learns from the remote what a checkout needs. That may take long, so it does not belong in the repository's turn.
 * Resolves to the default branch, if a new branch may have to begin there.
 */
export async function fetchForCheckout({
  folder,
  branch,
  remote,
  baseBranch,
}: CheckoutTarget): Promise<string | undefined> {
  const here = `refs/heads/${branch}`;
  if ((await readRefs(folder, here)).has(here)) {
    await fetchRemote(folder, remote);
    return undefined;
  }
  const wanted = [branch, baseBranch].filter((name) => name !== undefined);
  await fetchRemote(folder, remote, ...wanted);
  const fetched = wanted.map((name) => `refs/remotes/${remote}/${name}`);
  const refs = await readRefs(folder, ...fetched);
  return fetched.some((ref) => refs.has(ref)) ? undefined : detectDefaultBranch(folder, remote);
}

/** The way back from a step of a checkout. */
type WayBack = () => Promise<unknown>;

/**
 * Puts a repository on the branch by `enter`, once all is ready that can fail: the branch, which is made where it is new,
 * branches for commits that were made on none, and the submodules, which go ahead. If one of them fails, all return to
 * where they were. Resolves to what the person should know.
 */
export async function enterBranch(
  { folder, branch, remote }: CheckoutTarget,
  beginning: Beginning | undefined,
  enter: () => Promise<unknown>,
): Promise<readonly string[]> {
  const notes = beginning?.note ? [beginning.note] : [];
  const waysBack: WayBack[] = [];
  let isEntering = false;
  try {
    if (beginning?.start) {
      await makeBranch(folder, branch, remote, beginning);
      waysBack.push(() => git(folder, 'branch', '-D', branch));
    }
    notes.push(...(await leaveCommits(folder, waysBack)));
    if (!beginning || beginning.start) {
      notes.push(...(await moveSubmodules(folder, `refs/heads/${branch}`, waysBack)));
    }
    isEntering = true;
    await enter();
  } catch (error) {
    // Once the repository is on the branch, all that came before belongs to it.
    if (isEntering && (await readHead(folder)).branch === branch) throw error;
    throw await goBack(waysBack, error as Error);
  }
  if (beginning?.newestOf) {
    // People compare with their own copy of the base. It stays as it is where another work tree has it open.
    const { newestOf, start } = beginning;
    await git(folder, 'branch', '--force', '--no-track', newestOf, start!).catch(() => undefined);
  }
  return notes;
}

/** Git would otherwise change the files before it finds that it cannot. */
async function makeBranch(folder: string, branch: string, remote: string, { start, isItsRemote }: Beginning) {
  if (!isItsRemote) return git(folder, 'branch', '--no-track', branch, start!);
  try {
    await git(folder, 'branch', '--track', branch, start!);
  } catch {
    // In a clone of one branch, git does not take the remote's others for branches.
    await git(folder, 'branch', '--no-track', branch, start!);
    await followRemote(folder, branch, remote);
  }
}

async function leaveCommits(folder: string, waysBack: WayBack[], where = ''): Promise<readonly string[]> {
  const kept = await keepCommits(folder);
  if (!kept) return [];
  waysBack.push(() => git(folder, 'branch', '-D', kept));
  return [`Commits made on no branch${where} are kept in "${kept}".`];
}

/** Else the next commit would take the submodules back to where they were. Each keeps its own changes. */
async function moveSubmodules(folder: string, commit: string, waysBack: WayBack[]): Promise<readonly string[]> {
  const notes: string[] = [];
  for (const submodule of await submodulesAt(folder, commit)) {
    try {
      notes.push(...(await moveSubmodule(submodule, waysBack)));
    } catch (error) {
      throw new Error(`The submodule "${submodule.path}" cannot follow: ${(error as Error).message}`, { cause: error });
    }
  }
  return notes;
}

async function moveSubmodule({ path, folder, commit }: Submodule, waysBack: WayBack[]): Promise<readonly string[]> {
  const isKnown = await readGit(folder, 'cat-file', '-e', `${commit}^{commit}`).then(
    () => true,
    () => false,
  );
  if (!isKnown) await gitWith(folder, { timeoutMs: ANSWER_TIMEOUT_MS }, 'fetch', '--', 'origin', commit);
  const within = await moveSubmodules(folder, commit, waysBack);
  return changeInTurn(folder, async () => {
    const before = await readHead(folder);
    if (before.commit === commit) return within;
    const notes = await leaveCommits(folder, waysBack, ` in "${path}"`);
    await switchTo(folder, { commit });
    waysBack.push(() => changeInTurn(folder, () => switchTo(folder, before)));
    return [...within, ...notes];
  });
}

/** Takes the steps back, the last one first, and resolves to the error that the person is to see. */
async function goBack(waysBack: readonly WayBack[], error: Error): Promise<Error> {
  for (const wayBack of waysBack.toReversed()) {
    try {
      await wayBack();
    } catch (failure) {
      return new Error(`${error.message}\nNot all is as it was: ${(failure as Error).message}`, { cause: error });
    }
  }
  return error;
}
