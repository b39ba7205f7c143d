import type { AskWorkspace } from '../../agent-tools/askWorkspace.ts';
import { postToChat } from '../../agent-tools/postToChat.ts';

/** Tells the task's chat that an agent has begun. Never fails. */
export async function announceSession(ask: AskWorkspace, taskId: string, isPlan: boolean): Promise<void> {
  const [doing, next] = isPlan
    ? ['planning', 'A detailed implementation plan will be posted here once ready.']
    : ['working on', 'Progress updates will be posted here as work progresses.'];
  const message =
    `<p><strong>🤖 Claude is ${doing} this task...</strong></p>` +
    `<p>Reading the codebase and analyzing what needs to be done. ${next}</p>`;
  await postToChat(ask, taskId, message).catch((error: Error) =>
    console.error(`[Claude] Failed to post message: ${error.message}`),
  );
}
