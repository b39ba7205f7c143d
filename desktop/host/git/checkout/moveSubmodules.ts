/*
 * Brings submodules to the commits that an outer commit records, from the inside out. For each one
 * it gets the commit if that is missing, goes on to the submodules within, and only then switches
 * the submodule itself, in that folder's turn. The shared `steps` gathers notes and ways back, and
 * its `isOffline` decides whether a failed fetch ends the whole move or just leaves that submodule
 * behind.
 */
import { changeInTurn } from '../changeInTurn.ts';
import { submodulesAt, type Submodule } from '../changes/submodules.ts';
import { ANSWER_TIMEOUT_MS, gitWith, readGit } from '../git.ts';
import { readHead } from '../refs/readHead.ts';
import type { CheckoutSteps } from './checkoutSteps.ts';
import { keepCommits } from './keepCommits.ts';
import { switchTo } from './runCheckout.ts';

/**
 * Takes the submodules that are here to where a commit of the repository has them. Else its next commit would take them
 * back to where they were. Each keeps its own changes.
 */
export async function moveSubmodules(folder: string, commit: string, steps: CheckoutSteps): Promise<void> {
  for (const submodule of await submodulesAt(folder, commit)) {
    try {
      await moveSubmodule(submodule, steps);
    } catch (error) {
      throw new Error(`The submodule "${submodule.path}" cannot follow: ${(error as Error).message}`, { cause: error });
    }
  }
}

async function moveSubmodule({ path, folder, commit }: Submodule, steps: CheckoutSteps): Promise<void> {
  try {
    await fetchCommit(folder, commit);
  } catch (error) {
    if (!steps.isOffline) throw error;
    // No commit of the repository takes it back meanwhile.
    steps.notes.push(`The submodule "${path}" could not be fetched. Later, \`git submodule update\` takes it along.`);
    return;
  }
  // Comes after the fetch, since the list of submodules within is read at that commit.
  await moveSubmodules(folder, commit, steps);
  await changeInTurn(folder, async () => {
    const before = await readHead(folder);
    if (before.commit === commit) return;
    await keepCommits(folder, steps, path);
    await switchTo(folder, { commit });
    // Added after the undo of `keepCommits`, which deletes its branch only if HEAD contains the
    // commit again. So this one has to run first on the way back.
    steps.undo.push(() => changeInTurn(folder, () => switchTo(folder, before)));
  });
}

async function fetchCommit(folder: string, commit: string): Promise<void> {
  const isHere = await readGit(folder, 'cat-file', '-e', `${commit}^{commit}`).then(
    () => true,
    () => false,
  );
  if (isHere) return;
  const options = { timeoutMs: ANSWER_TIMEOUT_MS };
  try {
    await gitWith(folder, options, 'fetch', '--quiet', '--no-recurse-submodules', '--', 'origin', commit);
  } catch (error) {
    const reason = (error as Error).message;
    throw new Error(`Its commit ${commit.slice(0, 8)} is not here and could not be fetched.\n${reason}`, {
      cause: error,
    });
  }
}
