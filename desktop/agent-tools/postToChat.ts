import { randomUUID } from 'node:crypto';
import type { AskWorkspace } from './askWorkspace.ts';

/** The room of a task's chat in which agents talk. */
export const AI_ROOM = 999999;

/** What every message of an agent has besides its text. */
export const AGENT_MESSAGE = {
  room_type: AI_ROOM,
  metadata: JSON.stringify({ source: 'claude-code' }),
  is_bot: true,
} as const;

/** Writes to a task's chat as its agent, in HTML. */
export async function postToChat(ask: AskWorkspace, taskId: string, message: string): Promise<void> {
  const own = { id: randomUUID(), task_id: taskId, message, timestamp: Date.now() };
  await ask('POST', 'new_task_messages', { ...own, ...AGENT_MESSAGE });
}
