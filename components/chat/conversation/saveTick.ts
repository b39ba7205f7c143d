import { isUnanswered } from '#core/api/isUnanswered.ts';
import type { ChatMessage } from '#core/records/chat.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { toggleCheckbox } from '../message/toggleCheckbox.ts';
import type { Answer } from './chatKinds.ts';
import type { ConversationStore } from './conversationStore.ts';
import { findNewest } from './findNewest.ts';

export interface Tick {
  readonly line: number;
  readonly isTicked: boolean;
  /** The text in which the person saw the line. */
  readonly seen: string;
}

const CHANGED: ServiceFailure = { success: false, status: 409, message: 'Somebody has changed this line. Try again.' };
const GONE: ServiceFailure = { success: false, status: 404, message: 'This message was deleted.' };

/**
 * Ticks or clears one box in the newest text of a message, in which others may have ticked theirs. `learn` is told what the
 * server has; nothing for a message that is gone.
 */
export async function saveTick(
  chat: Pick<ConversationStore, 'id' | 'kind' | 'prepare'>,
  message: ChatMessage,
  { line, isTicked, seen }: Tick,
  learn: (stored: ChatMessage | undefined) => void,
): Promise<Answer> {
  for (let isAgain = false; ; isAgain = true) {
    const found = await findNewest(chat, message);
    if (!found.success) return found;
    const { newest } = found;
    learn(newest);
    if (!newest) return GONE;
    const text = toggleCheckbox(newest.message, line, isTicked, seen);
    if (text === undefined) return CHANGED;
    if (text === newest.message) return { success: true };
    const answer = await chat.kind.edit(chat.id, message.id, text);
    if (answer.success) learn(answer.stored ?? { ...newest, message: text });
    // Without an answer the text tells whether it has arrived.
    if (answer.success || isAgain || !isUnanswered(answer)) return answer;
  }
}

/**
 * Whether a tick that was saved is gone from the text that is there `now`: of two people who save at once the server keeps
 * the later text. Who clears the box on purpose changes nothing else.
 */
export function isOverwritten(now: string, saved: string, { line, isTicked, seen }: Tick): boolean {
  const again = toggleCheckbox(now, line, isTicked, seen);
  return again !== undefined && again !== now && again !== saved;
}
