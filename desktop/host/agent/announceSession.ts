import { listed } from '#core/lib/listed.ts';
import type { AskWorkspace } from '../../agent-tools/askWorkspace.ts';
import { postToChat } from '../../agent-tools/postToChat.ts';
import { escapeMarkup } from '../escapeMarkup.ts';
import type { AgentOutcome } from './openSession.ts';

/** Tells the task's chat that an agent has begun. Never fails. */
export function announceSession(ask: AskWorkspace, taskId: string, isPlan: boolean): Promise<void> {
  const [doing, next] = isPlan
    ? ['planning', 'A detailed implementation plan will be posted here once ready.']
    : ['working on', 'Progress updates will be posted here as work progresses.'];
  const text = `Reading the codebase and analyzing what needs to be done. ${next}`;
  return post(ask, taskId, `Claude is ${doing} this task...`, text);
}

/** Tells the task's chat why its agent works no more, unless it did what it could, and where its commits are. Never fails. */
export async function announceEnd(ask: AskWorkspace, taskId: string, { reason, commits }: AgentOutcome): Promise<void> {
  const place =
    commits &&
    `Its commits are on the branch "${commits.branch}" of ${listed(commits.repositories)}. They aren't published yet.`;
  const texts = [reason, place].filter((text) => text !== undefined);
  if (texts.length === 0) return;
  await post(ask, taskId, `Claude has ${reason ? 'stopped' : 'finished'} working on this task.`, ...texts);
}

async function post(ask: AskWorkspace, taskId: string, title: string, ...texts: string[]): Promise<void> {
  const message = `<p><strong>🤖 ${title}</strong></p>${texts.map((text) => `<p>${escapeMarkup(text)}</p>`).join('')}`;
  await postToChat(ask, taskId, message).catch((error: Error) =>
    console.error(`[Claude] Failed to post message: ${error.message}`),
  );
}
