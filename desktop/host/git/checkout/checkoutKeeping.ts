import { refuseUnderAgent } from '../agentBranches.ts';
import { changeInTurn } from '../changeInTurn.ts';
import { isInWay, readStatus } from '../changes/readStatus.ts';
import { readHead } from '../refs/readHead.ts';
import { bringForward, leftMeanwhile } from './bringForward.ts';
import { completeFiles } from './completeFiles.ts';
import { enterBranch } from './enterBranch.ts';
import { fetchForCheckout, type CheckoutTarget } from './fetchForCheckout.ts';
import { findStartPoint, type StartPoint } from './findStartPoint.ts';
import { runCheckout, switchTo } from './runCheckout.ts';
import { setAgentFilesAside } from './setAgentFilesAside.ts';
import { stashRemains } from './stashRemains.ts';

export class UncommittedChanges extends Error {
  override message = 'Uncommitted changes present';
}

/**
 * Switches to a branch from a clean work tree, also when nothing can be fetched. Changes that are on it already stay there.
 * Resolves to what the person should know.
 */
export async function checkoutKeeping(target: CheckoutTarget): Promise<readonly string[]> {
  const { folder, branch, remote } = target;
  const wasThere = await changeInTurn(folder, async () => {
    await refuseChanges(target);
    return isOn(folder, branch);
  });
  let isFetched = true;
  const defaultBranch = await fetchForCheckout(target, (error) => {
    isFetched = false;
    console.error(`Nothing was fetched from ${remote} in ${folder}:`, error);
  });
  return changeInTurn(folder, async () => {
    if (wasThere && !(await isOn(folder, branch))) throw new Error(leftMeanwhile(branch));
    return switchKeeping(target, { defaultBranch, isFetched });
  });
}

/** As `checkoutKeeping`, for who has fetched and has the repository's turn. */
export async function switchKeeping(
  target: CheckoutTarget,
  { defaultBranch, isFetched = true }: { readonly defaultBranch?: string; readonly isFetched?: boolean } = {},
): Promise<readonly string[]> {
  const { folder, branch, remote } = target;
  await refuseChanges(target); // somebody may have worked on during the fetch
  if (await isOn(folder, branch)) return (await hasChangesInWay(folder)) ? [] : bringForward(target);
  const startPoint = await findStartPoint(target, defaultBranch);
  if (startPoint?.problem) console.error(`The base of ${branch} is not the newest:`, startPoint.problem);
  const notes = await enter({ ...target, isOffline: !isFetched }, startPoint);
  if (!startPoint) return [...notes, ...(await bringForward(target))];
  if (isFetched) return notes;
  return [`"${remote}" could not be reached. The new branch begins at what was last fetched.`, ...notes];
}

async function isOn(folder: string, branch: string): Promise<boolean> {
  return (await readHead(folder)).branch === branch;
}

function enter(target: CheckoutTarget, startPoint: StartPoint | undefined): Promise<readonly string[]> {
  const { folder, branch } = target;
  return enterBranch(target, startPoint, async () => {
    const isUnborn = startPoint && !startPoint.ref;
    const before = isUnborn ? [] : await setAgentFilesAside(folder, `refs/heads/${branch}`);
    const switched = isUnborn
      ? runCheckout(folder, { branch }, 'switch', '--quiet', '--create', branch)
      : switchTo(folder, { branch });
    const failedHook = await switched.catch(async (error) => {
      throw await stashRemains(folder, branch, before, error);
    });
    await completeFiles(folder, ({ workTree }) => workTree === 'D');
    if (failedHook && (await hasChangesInWay(folder))) throw failedHook;
  });
}

async function refuseChanges({ folder, branch }: CheckoutTarget): Promise<void> {
  refuseUnderAgent(folder, branch); // what is changed there is the agent's, and nobody else's to stash
  if ((await hasChangesInWay(folder)) && !(await isOn(folder, branch))) throw new UncommittedChanges();
}

/** New files with secrets are in nobody's way: no commit takes them by itself, and git leaves them where they are. */
export async function hasChangesInWay(folder: string): Promise<boolean> {
  const { files } = await readStatus(folder);
  return files.some(isInWay);
}
