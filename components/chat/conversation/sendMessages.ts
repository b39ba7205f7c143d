import { isUnanswered, isUnreachable } from '#core/api/isUnanswered.ts';
import { present } from '#core/lib/clock.ts';
import { inTurn } from '#core/lib/inTurn.ts';
import { makeUuid } from '#core/lib/makeUuid.ts';
import type { ChatMessage, RoomId } from '#core/records/chat.ts';
import type { ServiceFailure, ServiceResult, ServiceSuccess } from '#core/records/result.ts';
import { readSession } from '#core/session/session.ts';
import { claimText, sendLeftText } from '#core/session/textLocks.ts';
import { timeOf } from '../message/timeOf.ts';
import type { MessageDraft } from './conversation.ts';
import type { ConversationStore } from './conversationStore.ts';
import { newestTime } from './heldMessages.ts';
import type { MessageLoader } from './loadMessages.ts';
import type { UnsentMessage } from './outbox.ts';
import { tellFailure } from './tellFailure.ts';
import { unansweredMessages } from './unansweredMessages.ts';

/** How far the server's clock may be off, in milliseconds. */
export const TOLERANCE = 60_000;

/** So many milliseconds after a message is written, the window that sends it surely has its lock. */
const LOCKED_AFTER = 1000;

/** So many milliseconds a server may be at work on a message whose page was left. */
const STORED_WITHIN = 5000;

/** After so many tries it may be the message itself that gets no answer. */
const MOST_TRIES = 5;

/** Places of messages that this window is sending, also when their chat was closed meanwhile. */
const underWay = new Set<string>();

/** None: another window sends it, or it was given up. */
type Outcome = ServiceSuccess | ServiceFailure | undefined;

const TAKEN: ServiceSuccess = { success: true };

/**
 * Sends one message after the other. Each is in the outbox, with its room, before it leaves, and only `chat.end` takes it
 * out: when the server is known to have it, or its writer gives it up. So none is lost, whatever fails in between.
 *
 * It is there once since a second try keeps the id, where the server takes ours. Elsewhere `findBefore` first looks whether
 * the first try has arrived. `deliverOnce.test.ts` tries all that by chance.
 */
export function sendMessages(chat: ConversationStore, loader: MessageLoader) {
  const { id: chatId, kind, outbox, type } = chat;
  const turn = `messages ${type} ${chatId}`;
  const watched = new Set<ChatMessage['id']>();

  /**
   * Claims the message before `mark` changes the outbox: whoever follows that would take it for an abandoned one. Gives it
   * back before the next turn, which may be its own.
   */
  function claimed(
    id: ChatMessage['id'],
    mark: () => void,
    send: () => Promise<Outcome>,
    begin = (work: () => Promise<Outcome>) => inTurn(turn, work),
  ): Promise<Outcome> {
    const place = outbox.placeOf(id);
    if (underWay.has(place)) return Promise.resolve(undefined);
    underWay.add(place);
    const claim = claimText(place);
    mark();
    return begin(async () => {
      try {
        return (await claim.isOurs) ? await send() : undefined;
      } finally {
        underWay.delete(place);
        claim.release();
        findAbandoned(); // another window may have had it
      }
    });
  }

  /** A new message goes after those that got no answer. While the server can't be reached, it waits with them. */
  function sendNew(message: UnsentMessage): Promise<Outcome> {
    const { id } = message;
    const isBehind = waiting().length > 0;
    return claimed(
      id,
      () => outbox.keep(message),
      async () => {
        // Those written while the first was on its way don't try that one again, which may take half a minute each time.
        const isHeldUp = waiting().length > 0 && (!isBehind || !(await retryWaiting()));
        return isHeldUp ? fail(id, { success: false }) : attempt(id);
      },
    );
  }

  const resend = (id: ChatMessage['id']): Promise<Outcome> =>
    claimed(
      id,
      () => outbox.change(id, { hasFailed: false, isRefused: false }),
      () => attempt(id),
    );

  /** What goes by itself, in the order in which it was written. */
  const waiting = () =>
    outbox.now().filter(({ id, isRefused }) => !isRefused && unansweredMessages.get(outbox.placeOf(id)));

  /**
   * Ends at a message that gets no answer again, since the others would overtake it. Resolves to whether a new one may leave.
   * One may be passed over that never gets an answer, though the server gives others: then the next message tells.
   */
  async function retryWaiting(): Promise<boolean> {
    let hasPassed = false;
    for (const { id, sender } of waiting()) {
      if (readSession()?.companyUser.id !== sender) return false; // they went to another company, in another tab
      if (await retryOne(id)) continue;
      const { tries = 0, isReachable = false } = unansweredMessages.get(outbox.placeOf(id)) ?? {};
      if (hasPassed) return isReachable;
      if ((!isReachable && tries < MOST_TRIES) || !(await loader.load())) return false;
      hasPassed = !(await retryOne(id)); // the server may be back since a moment ago
    }
    return true;
  }

  /** Resolves to whether the message is done with. */
  async function retryOne(id: ChatMessage['id']): Promise<boolean> {
    const outcome = await claimed(
      id,
      () => outbox.change(id, { hasFailed: false }),
      () => attempt(id),
      (work) => work(),
    );
    if (outcome && !outcome.success && isUnanswered(outcome)) return false;
    if (outcome) tell(outcome);
    else unansweredMessages.remove(outbox.placeOf(id));
    return true;
  }
  const retry = () => inTurn(turn, retryWaiting);

  async function attempt(id: ChatMessage['id']): Promise<Outcome> {
    const failure = kind.takesOurIds ? undefined : await findBefore(id);
    if (failure) return failure;
    const message = outbox.get(id);
    if (!message) return chat.storedAs.has(id) ? TAKEN : undefined; // it had arrived, or was given up

    outbox.change(id, { mayHaveArrived: true, leftAt: present() });
    const { text, room, replyTo, attachments, details } = message;
    const replyToId = replyTo ? (chat.storedAs.get(replyTo.id) ?? replyTo.id) : undefined;
    const answer = await kind.send(chatId, { id, text, room, replyToId, attachments, details });
    // The server may refuse what it has had since a first try.
    if (!answer.success) return fail(id, answer, isUnanswered(answer) || (kind.takesOurIds && message.mayHaveArrived));
    settle(id);
    const [stored] = chat.prepare([answer.stored]);
    chat.end(
      id,
      stored && { ...stored, attachments: stored.attachments.length > 0 ? stored.attachments : attachments },
    );
    return TAKEN;
  }

  /** Looks for a message that may be on the server already. Resolves to a failure when that cannot be known. */
  async function findBefore(id: ChatMessage['id']): Promise<ServiceFailure | undefined> {
    const message = outbox.get(id);
    if (!message?.mayHaveArrived) {
      if (!loader.isLoaded()) await loader.load();
      if (message) outbox.change(id, boundary(message));
      return undefined;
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
    if (isKnown || !outbox.get(id)) return undefined; // it is gone when its sender has signed out
    return fail(id, { success: false }, true);
  }

  /** What is the same and there before must not be taken for it later. */
  function boundary({ others }: UnsentMessage): Pick<UnsentMessage, 'after' | 'others'> {
    const after = Math.max(newestTime(chat.held()), present() - TOLERANCE);
    const recent = [...chat.held().values()].flatMap((messages) => messages.filter((one) => timeOf(one) >= after));
    return { after, others: [...new Set([...others, ...chat.matched(), ...recent.map((one) => one.id)])] };
  }

  function fail(id: ChatMessage['id'], failure: ServiceFailure, mayHaveArrived = false): ServiceFailure {
    const isRefused = !isUnanswered(failure);
    outbox.change(id, { hasFailed: true, isRefused, mayHaveArrived, leftAt: 0 });
    if (isRefused) settle(id);
    else unansweredMessages.add(outbox.placeOf(id), { chat: turn, isReachable: !isUnreachable(failure), retry });
    return failure;
  }

  /** The server has answered for a message. */
  function settle(id: ChatMessage['id']): void {
    unansweredMessages.remove(outbox.placeOf(id));
    unansweredMessages.noteAnswer();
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

  /** None after signing out. */
  function write({ id: given = makeUuid(), ...draft }: MessageDraft, room: RoomId): UnsentMessage | undefined {
    const { id: sender, name: senderName } = chat.viewer();
    if (sender === undefined) return undefined;
    const { text, replyTo, attachments = [], details } = draft;
    const latest = Math.max(newestTime(chat.held()), outbox.now().at(-1)?.sentAt ?? 0);
    const sentAt = Math.max(present(), latest + 1); // its place is the last one, whatever the clocks say
    return {
      id: kind.takesOurIds ? given : `temp-${sentAt}`,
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
      details,
      hasFailed: false,
      mayHaveArrived: false,
      leftAt: 0,
      after: 0,
      others: [],
    };
  }

  return {
    findAbandoned,
    resend: async (id: ChatMessage['id']) => tell(await resend(id)),

    async send(draft: MessageDraft, room: RoomId): Promise<boolean> {
      const message = write(draft, room);
      return message !== undefined && tell(await sendNew(message));
    },

    async post(draft: MessageDraft, room: RoomId): Promise<ServiceResult> {
      const message = write(draft, room);
      if (!message) return { success: false, signedOut: true };
      const outcome = await sendNew(message);
      if (!outcome || outcome.success) return TAKEN;
      if (isUnanswered(outcome)) tell(outcome);
      else chat.end(message.id);
      return isUnanswered(outcome) ? TAKEN : outcome;
    },

    keepRefused(draft: MessageDraft, room: RoomId): void {
      const message = write(draft, room);
      if (message) outbox.keep({ ...message, hasFailed: true, isRefused: true, mayHaveArrived: true });
    },
  };
}

const tell = (outcome: Outcome): boolean =>
  outcome !== undefined && (outcome.success || tellFailure(outcome, 'Failed to send message'));
