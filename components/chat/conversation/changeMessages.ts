/*
 * Changes messages in the held conversation, sends the change to the server and settles what is
 * shown by the answer. An edit shows at once: edit() goes through save(), which counts the
 * requests under way for a message and shows the server's text when the last is answered. A
 * deletion shows at once or after the answer, depending on the kind of chat. Reactions come from
 * the answer, or are toggled locally where the kind has no request for them. follow() brings in
 * stored texts, but stands back while edits are pending.
 */
import { inTurn } from '#core/lib/inTurn.ts';
import { serverNow } from '#core/lib/time.ts';
import type { ChatMessage, RoomId } from '#core/records/chat.ts';
import { isTicked } from '../message/toggleCheckbox.ts';
import type { Answer } from './chatKinds.ts';
import type { ConversationStore } from './conversationStore.ts';
import { findNewest } from './findNewest.ts';
import { changeMessage, findMessage, newestTime, putMessage } from './heldMessages.ts';
import { withoutWords } from './storedMessage.ts';
import { tellFailure } from './tellFailure.ts';
import { withNewTicks } from './withNewTicks.ts';

type Stored = Pick<ChatMessage, 'message' | 'edited_at'>;

/** The edits of one message that have no answer yet. */
interface Edits {
  /** What the server has; none once the message is gone. */
  known: Stored | undefined;
  /**
   * Counts edits from the moment they are shown, also those still waiting for their turn.
   */
  pending: number;
}

/** Edits, deletes and marks messages that the server has. What it refuses is put back, that message alone. */
export function changeMessages(chat: ConversationStore, totalUnread: (total: number) => void) {
  const { id: chatId, kind } = chat;
  const edits = new Map<ChatMessage['id'], Edits>();
  /** When the newest message was written, by room that was read to its end. */
  const read = new Map<string, number>();

  const change = (id: ChatMessage['id'], make: (message: ChatMessage) => ChatMessage | undefined) =>
    chat.hold(changeMessage(chat.held(), id, make));

  /**
   * Shows a changed text at once, and what the server has once nothing is on its way any more. `request` passes on what it
   * learns of that.
   */
  async function save(
    id: ChatMessage['id'],
    shown: Partial<Stored>,
    request: (learn: (stored: Stored | undefined) => void) => Promise<Answer>,
  ): Promise<boolean> {
    const message = findMessage(chat.held(), id);
    if (!message) return false;
    // A second edit shares the entry of the first, so `known` isn't overwritten by a text that is
    // merely shown. Say the server has A, and B and C are typed: B's answer makes `known` B while
    // C stays on screen, and if C is refused, B comes back.
    const editing = edits.get(id) ?? { known: message, pending: 0 };
    edits.set(id, editing);
    editing.pending++;
    change(id, (now) => ({ ...now, ...shown }));
    return inTurn(`edit ${id}`, async () => {
      const answer = await request((stored) => void (editing.known = stored));
      if (--editing.pending === 0) {
        // Without its entry, follow() may change this message again.
        edits.delete(id);
        change(id, (now) => withText(now, editing.known));
      }
      return answer.success || tellFailure(answer, 'Failed to update message');
    });
  }

  /** A message that was deleted meanwhile doesn't get its words back. */
  function withText(message: ChatMessage, stored: Stored | undefined): ChatMessage | undefined {
    if (message.deleted_at) return message;
    if (stored) return { ...message, message: stored.message, edited_at: stored.edited_at };
    // Nothing is stored any more: the message goes, or stays as one without words where the kind
    // keeps deleted messages.
    return kind.dropsDeleted ? undefined : withoutWords(message, serverNow());
  }

  return {
    save,

    async edit(id: ChatMessage['id'], edited: string, begun?: string): Promise<boolean> {
      const message = findMessage(chat.held(), id);
      if (!message) return false;
      // The text that the editing started from, which withNewTicks needs beside the edited and the
      // newest one.
      const from = begun ?? message.message;
      return save(id, { message: edited, edited_at: serverNow() }, async (learn) => {
        let text = edited;
        // A text without checkboxes goes out as edited. With them the newest message is looked up
        // first; if that fails, kind.edit isn't called, `known` stays as it was, and save() puts
        // that back.
        if (hasBoxes(from)) {
          const found = await findNewest(chat, message);
          if (!found.success) return found;
          if (found.newest) text = withNewTicks(edited, from, found.newest.message);
        }
        const answer = await kind.edit(chatId, id, text);
        // If the answer has no stored message, the text that was sent counts, which may have other
        // ticks than `edited`.
        if (answer.success) learn(answer.stored ?? { message: text, edited_at: serverNow() });
        return answer;
      });
    },

    /** Takes over the text that the server has, unless a newer one is on its way there. */
    follow(stored: ChatMessage): void {
      if (!edits.has(stored.id)) change(stored.id, (now) => withText(now, stored));
    },

    async remove(id: ChatMessage['id']): Promise<boolean> {
      const message = findMessage(chat.held(), id);
      if (!message) return false;
      // Found out while the message is still held, since putting it back after a refusal needs its
      // room.
      const room = chat.roomOf(message);
      const deletedAt = serverNow();
      // Such a kind loses the message before the answer, so a refusal has to undo both the note in
      // `deletions` and the removal. The other kinds show it unchanged until the server agrees.
      if (kind.dropsDeleted) {
        chat.deletions.set(id, deletedAt);
        change(id, () => undefined);
      }
      const answer = await kind.remove(chatId, id);
      if (answer.success) {
        chat.deletions.set(id, deletedAt);
        if (!kind.dropsDeleted) change(id, (shown) => withoutWords(shown, deletedAt));
        return true;
      }
      if (kind.dropsDeleted) {
        chat.deletions.delete(id);
        chat.hold(putMessage(chat.held(), message, room));
      }
      return tellFailure(answer, "Couldn't delete message");
    },

    async react(id: ChatMessage['id'], emoji: string): Promise<boolean> {
      const { react } = kind;
      // Without a request there is no answer to wait for, so the reaction is changed in the held
      // messages alone.
      if (!react) {
        const me = chat.viewer().id!;
        change(id, (shown) => ({ ...shown, reactions: toggled(shown.reactions, emoji, me) }));
        return true;
      }
      return inTurn(`reaction ${id}`, async () => {
        const answer = await react(chatId, id, emoji);
        if (!answer.success) return tellFailure(answer, "Couldn't save your reaction");
        change(id, (shown) => ({ ...shown, reactions: answer.reactions }));
        return true;
      });
    },

    markRead(roomType: RoomId): void {
      const room = kind.roomOf(roomType);
      const newest = newestTime(chat.held());
      // Nothing newer has come since the last call for this room. The time is noted before the
      // request, so repeated calls don't send it again; a failure deletes it, and the next call
      // tries once more.
      if (read.get(room) === newest) return;
      read.set(room, newest);
      void kind.markRead(chatId, room).then((answer) => {
        if (!answer.success) read.delete(room);
        else if (typeof answer.total_unread_messages === 'number') totalUnread(answer.total_unread_messages);
      });
    },
  };
}

/**
 * An unticked box counts as well: isTicked gives undefined just for a line without one.
 */
const hasBoxes = (text: string) => text.split('\n').some((_, line) => isTicked(text, line) !== undefined);

function toggled(reactions: ChatMessage['reactions'], emoji: string, person: number): ChatMessage['reactions'] {
  const people = reactions[emoji] ?? [];
  const others = people.filter((id) => id !== person);
  // If leaving the person out shortens the list, they had reacted, and the reaction is withdrawn.
  // For person 2, [1, 2] becomes [1], and [1] becomes [1, 2]. An emoji that loses its last person
  // keeps an empty list.
  return { ...reactions, [emoji]: others.length < people.length ? others : [...people, person] };
}
