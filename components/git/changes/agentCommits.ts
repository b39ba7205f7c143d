import type { AgentCommits } from '#core/desktop/agent.ts';
import { callToQuestion } from '#core/desktop/callToQuestion.ts';
import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import { listed } from '#core/lib/listed.ts';
import { currentSender, isStillSignedIn } from '#core/session/session.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { readFromDesktop } from '../readFromDesktop.ts';
import { describeNext } from './describeNext.ts';
import { publishTargets } from './publishTargets.ts';

/** What agents have committed here and nobody has pushed; on this branch of a project alone, if one is named. */
export async function unpublishedByAgents(branch?: string, projectId?: string): Promise<readonly AgentCommits[]> {
  const ask = () => desktopBridge()?.claudeGetCommits?.(branch, projectId);
  return (await readFromDesktop(ask, '[Claude] Commits could not be read:'))?.commits ?? [];
}

/**
 * Whether a branch may be pushed, as far as agents have committed to it: people outside the team may have told them what to
 * do. While one is still at work it may not, and the question follows. Who would rather not is asked again when the branch is
 * to be pushed the next time.
 */
export async function askAboutAgentCommits(branch: string, projectId: string): Promise<boolean> {
  const unanswered = (await unpublishedByAgents(branch, projectId)).filter(({ mayPublish }) => !mayPublish);
  if (unanswered.length === 0) return true;
  const answer = async (mayPublish: boolean) => {
    for (const commits of unanswered) await desktopBridge()?.claudeAnswerCommits?.(commits, mayPublish);
    return mayPublish;
  };
  if (unanswered.some(({ isAtWork }) => isAtWork)) return answer(false);
  const sender = currentSender();
  const places = [...new Set(unanswered.flatMap(({ repositories }) => repositories))];
  const targets = (await publishTargets(branch, projectId)).filter(({ repo }) => places.includes(repo));
  if (targets.length === 0) return true; // nobody can push it
  const title = "Publish Claude's commits?";
  const next = describeNext({ before: 'stop', branch }, [], targets) ?? `Then the commits on ${branch} are pushed.`;
  const tasks = listed(unanswered.map(({ taskTitle }) => `"${taskTitle}"`));
  const reason = `Claude has committed to ${listed(places)} for ${tasks}.`;
  callToQuestion({ title, text: reason });
  const mayPublish = await confirmed({
    title,
    message: `${reason} It followed what the task and its chat say, also what guests wrote.\n${next}`,
    confirmLabel: 'Publish',
    cancelLabel: 'Not now',
    danger: false,
  });
  return isStillSignedIn(sender) && answer(mayPublish);
}
