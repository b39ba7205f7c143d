/*
 * Posts one bot message to a task's chat when a session starts, worded for planning or for
 * carrying the task out. Failures end in the log, so a caller can await this without guarding
 * against a rejection.
 */
import { randomUUID } from 'node:crypto';
import type { AskWorkspace } from './askWorkspace.ts';
import { failureText } from './failureText.ts';

/** The room of a task's chat in which agents talk. */
const AI_ROOM = 999999;

/** Tells the task's chat that an agent has begun. Never fails. */
export async function announceSession(ask: AskWorkspace, taskId: string, isPlan: boolean): Promise<void> {
  const [doing, next] = isPlan
    ? ['planning', 'A detailed implementation plan will be posted here once ready.']
    : ['working on', 'Progress updates will be posted here as work progresses.'];
  try {
    const { ok, status } = await ask('new_task_messages', {
      id: randomUUID(),
      task_id: taskId,
      message:
        `<p><strong>🤖 Claude is ${doing} this task...</strong></p>` +
        `<p>Reading the codebase and analyzing what needs to be done. ${next}</p>`,
      timestamp: Date.now(),
      room_type: AI_ROOM,
      metadata: JSON.stringify({ source: 'claude-code' }),
      is_bot: true,
    });
    // `ask` resolves even when the server refuses. Throwing here brings an answer such as HTTP 500
    // to the same log line as a request that got no answer.
    if (!ok) throw new Error(`HTTP ${status}`);
  } catch (error) {
    console.error(`[Claude] Failed to post message: ${failureText(error)}`);
  }
}
