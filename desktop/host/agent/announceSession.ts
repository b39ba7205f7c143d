import type { AskWorkspace } from '../../agent-tools/askWorkspace.ts';
import { postToChat } from '../../agent-tools/postToChat.ts';
import { escapeMarkup } from '../escapeMarkup.ts';

/** Tells the task's chat that an agent has begun. Never fails. */
export function announceSession(ask: AskWorkspace, taskId: string, isPlan: boolean): Promise<void> {
  const [doing, next] = isPlan
    ? ['planning', 'A detailed implementation plan will be posted here once ready.']
    : ['working on', 'Progress updates will be posted here as work progresses.'];
  const text = `Reading the codebase and analyzing what needs to be done. ${next}`;
  return post(ask, taskId, `Claude is ${doing} this task...`, text);
}

/** Tells the task's chat why its agent works no more. Never fails. */
export function announceEnd(ask: AskWorkspace, taskId: string, reason: string): Promise<void> {
  return post(ask, taskId, 'Claude has stopped working on this task.', reason);
}

async function post(ask: AskWorkspace, taskId: string, title: string, text: string): Promise<void> {
  const message = `<p><strong>🤖 ${title}</strong></p><p>${escapeMarkup(text)}</p>`;
  await postToChat(ask, taskId, message).catch((error: Error) =>
    console.error(`[Claude] Failed to post message: ${error.message}`),
  );
}
