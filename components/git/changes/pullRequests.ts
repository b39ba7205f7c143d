import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import { inTurn } from '#core/lib/inTurn.ts';
import { currentSender, isStillSignedIn } from '#core/session/session.ts';
import type { Commit } from './commitFiles.ts';
import { toastPublished } from './toastPublished.ts';
import { toastUnpublished } from './toastUnpublished.ts';

/** The timer's stop is sent before its pull request, which may take long. */
const DELAY_MS = 500;

/**
 * Opens or finds the pull request of a branch, and says why that fails; what it has pushed, too, when that `isNews`.
 * Resolves to its address: the first one, for several repositories.
 */
export async function requestPullRequest(
  branch: string,
  taskTitle: string | null,
  projectId: string,
  isNews: boolean,
): Promise<string | undefined> {
  const sender = currentSender();
  const answer = await desktopBridge()?.gitCreatePR?.(branch, taskTitle ?? '', projectId);
  if (!answer?.success || !isStillSignedIn(sender)) return undefined;
  await toastUnpublished("Couldn't open a pull request for", projectId, answer.results);
  if (isNews) toastPublished(branch, answer.results);
  const addresses = answer.results.map(({ prUrl }) => prUrl);
  return addresses.find((address) => address && /\/pull\/\d+$/.test(address)); // others lead to where one can be opened
}

/** Pushes new commits and notes them on the pull requests of their branch. Those on another one stay here. */
export async function noteInPullRequests(branch: string, projectId: string, commits: readonly Commit[]): Promise<void> {
  for (const { message, repositories } of commits) {
    const committed = repositories.filter((repository) => repository.branch === branch).map(({ name }) => name);
    if (committed.length === 0) continue;
    const answer = await desktopBridge()?.gitUpdatePR?.(branch, message, projectId, committed);
    const unpushed = answer?.success ? answer.results.filter(({ hasPushed }) => hasPushed === undefined) : [];
    await toastUnpublished(`Couldn't push ${branch} of`, projectId, unpushed);
  }
}

const turnOf = (branch: string) => `publish ${branch}`;

export function publishLater(branch: string, publish: () => Promise<void>): void {
  const start = async () => {
    await new Promise((next) => setTimeout(next, DELAY_MS));
    await publish();
  };
  inTurn(turnOf(branch), start).catch((error: unknown) =>
    console.error('[TimerCommit] Failed to create/update PR:', error),
  );
}

/** Resolves when nothing of a branch is being published, by which one without commits goes away. */
export const whenPublished = (branch: string) => inTurn(turnOf(branch), async () => {});
