import { changeInTurn } from './changeInTurn.ts';
import { enterBranch, findBeginning, type CheckoutTarget } from './checkoutBranch.ts';
import { fetchRemote, git } from './git.ts';
import { readStatus } from './readStatus.ts';
import { setAgentFilesAside } from './setAgentFilesAside.ts';

export class UncommittedChanges extends Error {
  override message = 'Uncommitted changes present';
}

/** Switches to a branch from a clean work tree. */
export async function checkoutKeeping(target: CheckoutTarget): Promise<void> {
  const { folder, remote } = target;
  await changeInTurn(folder, () => refuseChanges(folder));
  await fetchRemote(folder, remote);
  await changeInTurn(folder, () => switchKeeping(target));
}

/** As `checkoutKeeping`, for who has fetched and has the repository's turn. */
export async function switchKeeping(target: CheckoutTarget): Promise<void> {
  const { folder, branch } = target;
  await refuseChanges(folder); // somebody may have worked on during the fetch
  const beginning = await findBeginning(target);
  if (beginning?.baseTrouble) {
    console.error(`Failed to checkout/pull base branch ${beginning.base}:`, beginning.baseTrouble);
  }
  // Unlike `git checkout`, this refuses to leave a merge, a rebase or a bisect, and spares ignored files.
  const isFromHere = beginning && !beginning.ref;
  await enterBranch(target, beginning, async () => {
    if (!isFromHere) await setAgentFilesAside(folder, `refs/heads/${branch}`);
    await git(
      folder,
      'switch',
      '--no-overwrite-ignore',
      '--no-recurse-submodules',
      ...(isFromHere ? ['--create'] : []),
      branch,
    );
  });
}

async function refuseChanges(folder: string): Promise<void> {
  const { files } = await readStatus(folder);
  if (files.length > 0) throw new UncommittedChanges();
}
