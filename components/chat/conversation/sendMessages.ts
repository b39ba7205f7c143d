import { isUnanswered } from '#core/api/isUnanswered.ts';
import { present } from '#core/lib/clock.ts';
import { inTurn } from '#core/lib/inTurn.ts';
import { makeUuid } from '#core/lib/makeUuid.ts';
import type { ChatMessage, RoomId } from '#core/records/chat.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { claimText, sendLeftText } from '#core/session/textLocks.ts';
import { timeOf } from '../message/timeOf.ts';
import type { MessageDraft } from './conversation.ts';
import type { ConversationStore } from './conversationStore.ts';
import { newestTime } from './heldMessages.ts';
import type { MessageLoader } from './loadMessages.ts';
import type { UnsentMessage } from './outbox.ts';
import { tellFailure } from './tellFailure.ts';

/** How far the server's clock may be off, in milliseconds. */
export const TOLERANCE = 60_000;

/** So many milliseconds after a message is written, the window that sends it surely has its lock. */
const LOCKED_AFTER = 1000;

/** So many milliseconds a server may be at work on a message whose page was left. */
const STORED_WITHIN = 5000;

/** Places of messages that this window is sending, also when their chat was closed meanwhile. */
const underWay = new Set<string>();

/**
 * Sends one message after the other. Each is in the outbox, with its room, before it leaves, and only `chat.end` takes it
 * out: when the server is known to have it, or its writer gives it up. So none is lost, whatever fails in between.
 *
 * It is there once since a second try keeps the id, where the server takes ours. Elsewhere `findBefore` first looks whether
 * the first try has arrived. `deliverOnce.test.ts` tries all that by chance.
 */
export function sendMessages(chat: ConversationStore, loader: MessageLoader) {
  const { id: chatId, kind, outbox, type } = chat;
  const watched = new Set<ChatMessage['id']>();

  /** Claims the message before `mark` changes the outbox: whoever follows that would take it for an abandoned one. */
  async function deliver(id: ChatMessage['id'], mark: () => void): Promise<boolean> {
    const place = outbox.placeOf(id);
    if (underWay.has(place)) return false;
    underWay.add(place);
    const claim = claimText(place);
    mark();
    try {
      return await inTurn(`messages ${type} ${chatId}`, async () => (await claim.isOurs) && attempt(id));
    } finally {
      underWay.delete(place);
      claim.release();
      findAbandoned(); // another window may have had it
    }
  }

  async function attempt(id: ChatMessage['id']): Promise<boolean> {
    if (!kind.takesOurIds && !(await findBefore(id))) return false;
    const message = outbox.get(id);
    if (!message) return chat.storedAs.has(id); // it had arrived, or was given up

    outbox.change(id, { mayHaveArrived: true, leftAt: present() });
    const { text, room, replyTo, attachments } = message;
    const replyToId = replyTo ? (chat.storedAs.get(replyTo.id) ?? replyTo.id) : undefined;
    const answer = await kind.send(chatId, { id, text, room, replyToId, attachments });
    if (!answer.success) return fail(id, answer);
    const [stored] = chat.prepare([answer.stored]);
    chat.end(
      id,
      stored && { ...stored, attachments: stored.attachments.length > 0 ? stored.attachments : attachments },
    );
    return true;
  }

  /** Looks for a message that may be on the server already. Resolves to false when that cannot be known. */
  async function findBefore(id: ChatMessage['id']): Promise<boolean> {
    const message = outbox.get(id);
    if (!message?.mayHaveArrived) {
      if (!loader.isLoaded()) await loader.load();
      if (message) outbox.change(id, boundary(message));
      return true;
    }
    chat.sought.add(id);
    const unsettledFor = message.leftAt + STORED_WITHIN - present();
    let isKnown = await loader.load(message.after);
    if (isKnown && outbox.get(id) && unsettledFor > 0) {
      // The page was closed a moment ago, and a slow server may only be about to store it.
      await new Promise((passed) => setTimeout(passed, Math.min(unsettledFor, STORED_WITHIN)));
      isKnown = await loader.load(message.after);
    }
    chat.sought.delete(id);
    if (isKnown) return true;
    return outbox.get(id) ? fail(id, { success: false, aborted: true }) : false; // else its sender has signed out
  }

  /** What is the same and there before must not be taken for it later. */
  function boundary({ others }: UnsentMessage): Pick<UnsentMessage, 'after' | 'others'> {
    const after = Math.max(newestTime(chat.held()), present() - TOLERANCE);
    const recent = [...chat.held().values()].flatMap((messages) => messages.filter((one) => timeOf(one) >= after));
    return { after, others: [...new Set([...others, ...chat.matched(), ...recent.map((one) => one.id)])] };
  }

  function fail(id: ChatMessage['id'], failure: ServiceFailure): false {
    const mayHaveArrived = isUnanswered(failure);
    outbox.change(id, { hasFailed: true, mayHaveArrived, leftAt: 0 });
    return tellFailure(failure, 'Failed to send message');
  }

  /** Marks what a window was sending that is closed by now, or whose program has ended. */
  function findAbandoned(): void {
    for (const { id, hasFailed } of outbox.now()) {
      const place = outbox.placeOf(id);
      if (hasFailed || underWay.has(place) || watched.has(id)) continue;
      watched.add(id);
      const end = async () => {
        watched.delete(id);
        if (!underWay.has(place) && outbox.get(id)?.hasFailed === false) outbox.change(id, { hasFailed: true });
      };
      // This window may hear of the message before the one that sends it has its lock.
      setTimeout(() => void sendLeftText(place, end), LOCKED_AFTER);
    }
  }

  return {
    findAbandoned,
    resend: (id: ChatMessage['id']) => deliver(id, () => outbox.change(id, { hasFailed: false })),

    send({ id: given = makeUuid(), text, replyTo, attachments = [] }: MessageDraft, room: RoomId): Promise<boolean> {
      const { id: sender, name: senderName } = chat.viewer();
      if (sender === undefined) return Promise.resolve(false);
      const latest = Math.max(newestTime(chat.held()), outbox.now().at(-1)?.sentAt ?? 0);
      const sentAt = Math.max(present(), latest + 1); // its place is the last one, whatever the clocks say
      const id = kind.takesOurIds ? given : `temp-${sentAt}`;
      const message = {
        id,
        text,
        room: kind.roomOf(room),
        sender,
        senderName,
        sentAt,
        replyTo: replyTo
          ? {
              id: replyTo.id,
              message: replyTo.message,
              deleted_at: replyTo.deleted_at,
              sender_name: replyTo.sender_name || replyTo.user?.name || '',
            }
          : null,
        attachments,
        hasFailed: false,
        mayHaveArrived: false,
        leftAt: 0,
        after: 0,
        others: [],
      };
      return deliver(id, () => outbox.keep(message));
    },
  };
}
