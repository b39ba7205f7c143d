import { present } from '#core/lib/clock.ts';
import { sameId, type Id } from '#core/lib/sameId.ts';
import { serverNow } from '#core/lib/time.ts';
import type { ChatEvent } from '#core/realtime/events.ts';
import { AI_ROOM, type ChatMessage, type ChatType, type RoomId } from '#core/records/chat.ts';
import { readSession } from '#core/session/session.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { timeOf } from '../message/timeOf.ts';
import { changeMessages } from './changeMessages.ts';
import { createConversationStore, type Writer } from './conversationStore.ts';
import { changeMessage, findMessage, putMessage } from './heldMessages.ts';
import { loadMessages } from './loadMessages.ts';
import { sendMessages, TOLERANCE } from './sendMessages.ts';
import { pushedMessage, withoutWords } from './storedMessage.ts';
import { tickBoxes } from './tickBoxes.ts';

interface Surroundings {
  readonly viewer: () => Writer;
  /** The room on show. */
  readonly shownRoom: () => RoomId | undefined;
  /** Told how many messages the person has not read, of all chats. */
  readonly totalUnread: (total: number) => void;
}

/** A conversation without the component that shows it. */
export function createConversation(type: ChatType, id: Id, { viewer, shownRoom, totalUnread }: Surroundings) {
  const chat = createConversationStore(type, id, viewer);
  const { kind, outbox } = chat;
  const loader = loadMessages(chat);
  const { findAbandoned, ...sending } = sendMessages(chat, loader);
  const { remove, save, follow, ...changes } = changeMessages(chat, totalUnread);

  let followed: ReturnType<typeof outbox.now> | undefined;
  function followOutbox(): void {
    if (followed === outbox.now()) return; // somebody types elsewhere
    followed = outbox.now();
    const gone = chat.followOutbox();
    for (const message of gone) loader.miss(message.id, present() - TOLERANCE);
    findAbandoned();
    chat.endArrived();
    // Texts also go with their person, whose session ends right after that.
    if (gone.length > 0) setTimeout(() => readSession() && void loader.load());
  }

  function clearUnread(room: string): void {
    const unread = new Map(chat.state().unread);
    if (unread.delete(room)) chat.update({ unread });
  }

  const isHere = (event: ChatEvent, events: typeof kind.newMessage) =>
    events !== undefined && event.item_type === events.type && sameId(event[events.idField], id);

  /** The server brings the person's own messages to them as well. */
  function isEcho(message: ChatMessage): boolean {
    if (!sameId(message.company_user_id, viewer().id)) return false;
    if (kind.hasTypedMessages) return message.type !== 'system';
    return !message.type && !sameId(message.room_type, AI_ROOM);
  }

  return {
    subscribe: chat.subscribe,
    state: chat.state,

    /** Begins to follow the chat. Returns the end of it; what is being sent goes on. */
    open(): () => void {
      loader.open();
      void loader.load();
      const stop = unsentTexts.subscribe(followOutbox);
      void unsentTexts.whenRead().then(followOutbox);
      return () => {
        loader.close();
        stop();
      };
    },
    load: () => void loader.load(),
    interrupt: loader.interrupt,

    receiveMessage(event: ChatEvent): void {
      if (!isHere(event, kind.newMessage)) return;
      const [message] = chat.prepare([pushedMessage(event)].filter((pushed) => pushed !== undefined));
      if (!message || message.deleted_at) return;
      loader.advance(timeOf(message));
      if (isEcho(message)) {
        loader.miss(message.id, timeOf(message));
        // It may be one that counts as not sent.
        if (outbox.now().some((unsent) => unsent.hasFailed && unsent.mayHaveArrived)) void loader.load();
        return;
      }
      const room = chat.roomOf(message);
      const known = findMessage(chat.held(), message.id);
      // Cards come again when somebody has answered them.
      if (known?.type === 'system') chat.hold(putMessage(chat.held(), message, room));
      if (known || outbox.get(message.id)) return;
      const { unread } = chat.state();
      const shown = shownRoom();
      const isShown = shown !== undefined && kind.roomOf(shown) === room;
      chat.hold(
        putMessage(chat.held(), message, room),
        isShown ? {} : { unread: new Map(unread).set(room, (unread.get(room) ?? 0) + 1) },
      );
    },

    receiveDeletion(event: ChatEvent): void {
      if (!isHere(event, kind.deletedMessage)) return;
      const messageId = String(event.message_id);
      const deletedAt = event.deleted_at ?? serverNow();
      chat.deletions.set(messageId, deletedAt);
      chat.hold(
        changeMessage(chat.held(), messageId, (message) =>
          message.deleted_at ? message : withoutWords(message, deletedAt),
        ),
      );
    },

    /** The person looks at another room. */
    showRoom: (room: RoomId | undefined) => void (room !== undefined && clearUnread(kind.roomOf(room))),

    actions: {
      ...changes,
      ...sending,
      tick: tickBoxes(chat, { save, follow }),
      reload(): void {
        chat.update({ isLoading: true, failure: undefined });
        void loader.load();
      },
      refresh: () => void loader.load(),
      hasOlder: loader.hasOlder,
      loadOlder: (room: RoomId) => loader.loadOlder(kind.roomOf(room)),
      discard: (messageId: ChatMessage['id']) => chat.end(messageId),
      remove: (messageId: ChatMessage['id']): Promise<boolean> => {
        if (!outbox.get(messageId)) return remove(messageId);
        chat.end(messageId);
        return Promise.resolve(true);
      },
      markRead(room: RoomId): void {
        changes.markRead(room);
        clearUnread(kind.roomOf(room));
      },
      /** Shows a line that an answer to something else has brought. */
      add(line: ChatMessage): void {
        for (const message of chat.prepare([line])) chat.hold(putMessage(chat.held(), message, chat.roomOf(message)));
      },
      /** Takes messages away that an answer has made out of date; the next load may bring them back. */
      takeAway(isGone: (message: ChatMessage) => boolean): void {
        let held = chat.held();
        for (const message of [...held.values()].flat().filter(isGone)) {
          held = changeMessage(held, message.id, () => undefined);
        }
        chat.hold(held);
      },
    },
  };
}
