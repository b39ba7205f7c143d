import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import type { PullRequestResult } from '#core/desktop/git.ts';
import { inTurn } from '#core/lib/inTurn.ts';
import { currentSender, isStillSignedIn } from '#core/session/session.ts';
import { askAboutAgentCommits, unpublishedByAgents } from './agentCommits.ts';
import type { Commit } from './commitFiles.ts';
import { toastOffline } from './toastOffline.ts';
import { toastPublished } from './toastPublished.ts';
import { toastReasons } from './toastReasons.ts';
import { toastUnpublished } from './toastUnpublished.ts';

/** The next request of a timer goes before a pull request, which may take long. */
const DELAY_MS = 500;

/**
 * Opens or finds the pull request of a branch, and says why that fails; what it has pushed, too, when that `isNews`.
 * Resolves to its address, the first one for several repositories, to the failures that it has just told, and to how each
 * repository fared.
 */
export async function requestPullRequest(
  branch: string,
  taskTitle: string | null,
  projectId: string,
  isNews: boolean,
): Promise<{
  readonly address?: string | undefined;
  readonly told?: readonly PullRequestResult[];
  readonly results?: readonly PullRequestResult[];
}> {
  const sender = currentSender();
  if (!(await mayPublish(branch, projectId))) return {};
  const answer = await desktopBridge()?.gitCreatePR?.(branch, taskTitle ?? '', projectId);
  if (!answer?.success || !isStillSignedIn(sender)) return {};
  const failing = "Couldn't open a pull request for";
  const told = await toastUnpublished(failing, projectId, toastOffline(branch, answer.results));
  if (isNews) toastPublished(branch, answer.results);
  const addresses = answer.results.map(({ prUrl }) => prUrl);
  // Others lead to where one can be opened.
  return {
    address: addresses.find((address) => address && /\/pull\/\d+$/.test(address)),
    told,
    results: answer.results,
  };
}

/**
 * Pushes new commits and notes them on the pull requests of their branch. Those on another one stay here. Each push that
 * fails is told, since the person expects it, unless the same was `told` just before. Resolves to how each repository fared.
 */
export async function noteInPullRequests(
  branch: string,
  projectId: string,
  commits: readonly Commit[],
  told: readonly PullRequestResult[] = [],
): Promise<readonly PullRequestResult[]> {
  const failing = `Couldn't push ${branch} of`;
  const all: PullRequestResult[] = [];
  for (const { message, repositories } of commits) {
    const committed = repositories.filter((repository) => repository.branch === branch).map(({ name }) => name);
    if (committed.length === 0) continue;
    if (!(await mayPublish(branch, projectId))) break;
    const answer = await desktopBridge()?.gitUpdatePR?.(branch, message, projectId, committed);
    const isTold = ({ repo, reason }: PullRequestResult) =>
      told.some((failure) => failure.repo === repo && failure.reason === reason);
    const results = answer?.success ? answer.results : [];
    all.push(...results);
    const unpushed = toastOffline(branch, results).filter(
      (result) => result.hasPushed === undefined && !isTold(result),
    );
    // Without an error nothing was tried: there is no remote.
    toastReasons(
      failing,
      unpushed.filter(({ error }) => error),
    );
    const withoutRemote = unpushed.filter(({ error }) => !error);
    await toastUnpublished(failing, projectId, withoutRemote);
  }
  return all;
}

const turnOf = (branch: string) => `publish ${branch}`;

/** Resolves when it is over, well or not. */
export async function publishInTurn(branch: string, publish: () => Promise<unknown>): Promise<void> {
  const start = async () => {
    await new Promise((next) => setTimeout(next, DELAY_MS));
    await publish();
  };
  await inTurn(turnOf(branch), start).catch((error: unknown) =>
    console.error('[TimerCommit] Failed to create/update PR:', error),
  );
}

/** Resolves when nothing of a branch is being published, by which one without commits goes away. */
export const whenPublished = (branch: string) => inTurn(turnOf(branch), async () => {});

/** By project and branch, until what is being published is over: one answer holds for all of that. */
const answers = new Map<string, Promise<boolean>>();

/** Whether a branch may be pushed: not before somebody agrees to what agents have committed there. */
export function mayPublish(branch: string, projectId: string): Promise<boolean> {
  const place = `${projectId} ${branch}`;
  const earlier = answers.get(place);
  if (earlier) return earlier;
  const answer = askAboutAgentCommits(branch, projectId);
  answers.set(place, answer);
  const forget = async () => {
    await whenPublished(branch);
    answers.delete(place);
    await unpublishedByAgents(branch, projectId); // the desktop program looks, and forgets what is published by now
  };
  void answer.then(forget, forget);
  return answer;
}
