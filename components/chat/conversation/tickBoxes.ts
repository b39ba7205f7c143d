import type { ChatMessage } from '#core/records/chat.ts';
import { toggleCheckbox } from '../message/toggleCheckbox.ts';
import type { changeMessages } from './changeMessages.ts';
import type { ConversationStore } from './conversationStore.ts';
import { findNewest } from './findNewest.ts';
import { findMessage } from './heldMessages.ts';
import { isOverwritten, saveTick, type Tick } from './saveTick.ts';

/** Milliseconds after which others who have ticked a box at the same moment have saved it. */
const SETTLED_AFTER = 2000;

/** What the person has ticked in one message just now. */
interface RecentTicks {
  readonly boxes: ReadonlyMap<number, Tick>;
  /** The text with them. */
  readonly saved: string;
  readonly looking: ReturnType<typeof setTimeout>;
}

type Changes = Pick<ReturnType<typeof changeMessages>, 'save' | 'follow'>;

/**
 * Ticks boxes in messages. When two people do so at the same moment, the server keeps the later text: whose tick is not in
 * it saves it once more.
 */
export function tickBoxes(chat: ConversationStore, { save, follow }: Changes) {
  const recent = new Map<ChatMessage['id'], RecentTicks>();

  async function tick(message: ChatMessage, box: Tick): Promise<boolean> {
    const { id } = message;
    const shown = findMessage(chat.held(), id)?.message ?? '';
    let saved = '';
    const isSaved = await save(
      id,
      { message: toggleCheckbox(shown, box.line, box.isTicked, box.seen) ?? shown },
      (learn) =>
        saveTick(chat, message, box, (stored) => {
          saved = stored?.message ?? '';
          learn(stored);
        }),
    );
    if (!isSaved) return false;
    const former = recent.get(id);
    clearTimeout(former?.looking);
    const looking = setTimeout(() => void lookAgain(message, chat.viewer().id), SETTLED_AFTER);
    recent.set(id, { boxes: new Map(former?.boxes).set(box.line, box), saved, looking });
    return true;
  }

  async function lookAgain(message: ChatMessage, person: number | undefined): Promise<void> {
    const { boxes, saved } = recent.get(message.id)!;
    recent.delete(message.id);
    if (chat.viewer().id !== person) return;
    const found = await findNewest(chat, message);
    if (!found.success || !found.newest) return;
    const { newest } = found;
    follow(newest);
    for (const box of boxes.values()) if (isOverwritten(newest.message, saved, box)) void tick(message, box);
  }

  return async (id: ChatMessage['id'], line: number, isTicked: boolean): Promise<boolean> => {
    const message = findMessage(chat.held(), id);
    return message !== undefined && tick(message, { line, isTicked, seen: message.message });
  };
}
