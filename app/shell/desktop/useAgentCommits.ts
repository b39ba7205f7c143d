import { useContext, useEffect } from 'react';
import { unpublishedByAgents } from '#components/git/changes/agentCommits.ts';
import { type AfterPush, promisedPushes } from '#components/git/changes/promisedPushes.ts';
import { publishTargets } from '#components/git/changes/publishTargets.ts';
import { mayPublish, whenPublished } from '#components/git/changes/pullRequests.ts';
import { useAfterPush } from '#components/timers/stop/useAfterPush.ts';
import type { AgentCommits } from '#core/desktop/agent.ts';
import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import { inTurn } from '#core/lib/inTurn.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { StoreContext } from '#core/store/useAppContext.ts';

/**
 * Asks the person whether to publish what an agent of theirs has committed, once it has ended well; also what it did while
 * no page was open.
 */
export function useAgentCommits(): void {
  const store = useContext(StoreContext)!;
  const afterPush = useAfterPush();
  useEffect(() => {
    const offerInTurn = () => void inTurn("agents' commits", () => offer(store, afterPush));
    offerInTurn();
    return desktopBridge()?.onClaudeStatus?.(({ status }) => status !== 'running' && offerInTurn());
  }, [store, afterPush]);
}

async function offer(store: AppStore, afterPush: (taskId: string) => AfterPush): Promise<void> {
  for (const { branch, projectId } of await unpublishedByAgents()) {
    await whenPublished(branch); // a timer's stop may have asked already
    const left = (await unpublishedByAgents(branch, projectId)).find((commits) => isToBePublished(store, commits));
    if (!left) continue;
    const targets = await publishTargets(branch, projectId);
    if (!targets.some(({ repo }) => left.repositories.includes(repo))) continue; // they have no remote
    if (!(await mayPublish(branch, projectId))) continue;
    const { taskId, taskTitle, repositories, message } = left;
    const commit = { message, repositories: repositories.map((name) => ({ name, branch })) };
    const push = { branch, task: { id: taskId, title: taskTitle }, projectId, commits: [commit], isUnasked: true };
    promisedPushes.add(push, afterPush(taskId), taskId);
  }
}

/** Either nobody has been asked, or the person has agreed and it didn't work. */
function isToBePublished(store: AppStore, { userId, isDue, mayPublish: answer }: AgentCommits): boolean {
  const isOwn = userId === undefined || sameId(userId, store.now().userData?.user_id);
  return isOwn && (answer ?? isDue);
}
