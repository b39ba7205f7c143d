import { isUnanswered } from '#core/api/isUnanswered.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { ChatMessage } from '#core/records/chat.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { failureText } from '#ui/loading/failureText.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { timeOf } from '../message/timeOf.ts';
import type { Answer, Page } from './chatKinds.ts';
import type { LoadFailure } from './conversation.ts';
import type { ConversationStore } from './conversationStore.ts';
import { findMessage, mergeMessages } from './heldMessages.ts';

const FAILURES: Readonly<Record<string, LoadFailure['kind']>> = {
  401: 'no access',
  403: 'no access',
  404: 'not found',
};

/** The wait, in milliseconds, before missed messages are asked for once more. */
const RETRY_AFTER = 5000;

/** Brings the messages of a chat, first the newest, and sees to it that there is no gap among them. */
export function loadMessages(chat: ConversationStore) {
  const { id, kind } = chat;
  let isClosed = false;
  let isLoaded = false;
  /** Up to this time every message is held. */
  let reached = 0;
  /** How often live messages may have been missed. */
  let interruptions = 0;
  let isLive = false;
  /** Messages that the server has and nobody has brought, such as the person's own from another window; with their times. */
  const missing = new Map<ChatMessage['id'], number>();
  let retry: ReturnType<typeof setTimeout> | undefined;
  /** Where the oldest page begins, and what asks for the one before it. */
  let oldest: { readonly time: number; readonly older: Page['older'] } | undefined;

  /**
   * Resolves to whether it has come. Goes back to what is held, or further, to a time `since` which everything is wanted.
   * All pages are merged at once: after a failure in between there would be a gap.
   */
  async function load(since = Infinity): Promise<boolean> {
    const before = chat.held();
    const leaving = chat.leaving();
    const interruptionsBefore = interruptions;
    for (const missingId of [...missing.keys()]) if (findMessage(before, missingId)) missing.delete(missingId);
    const wanted = [...missing];
    const goal = isLoaded ? Math.min(reached, since, ...wanted.map(([, time]) => time)) : since;
    const first = await kind.load(id);
    const pages: Page[] = [];
    let answer: Answer<Page> = first;
    while (answer.success) {
      pages.unshift(answer);
      if (!answer.older || startOf(answer) <= goal) break;
      answer = await answer.older('0');
    }
    if (!answer.success || !first.success) return fail(answer as ServiceFailure);

    const messages = chat.prepare(pages.flatMap((page) => page.messages));
    const start = answer.older ? startOf(answer) : -Infinity;
    const starts = new Set(pages.map(startOf)); // a page may lack others of the moment in which it begins
    const isCovered = (message: ChatMessage) => timeOf(message) > start && !starts.has(timeOf(message));
    const merged = mergeMessages(chat.held(), before, messages, chat.roomOf, isCovered);
    if (!oldest || start < oldest.time) oldest = { time: start, older: answer.older };
    const unread = isLoaded && kind.countsMissed ? withMissed(messages) : chat.state().unread;
    reached = Math.max(reached, ...first.messages.slice(-1).map(timeOf));
    isLoaded = true;
    for (const [found] of wanted) missing.delete(found);
    isLive ||= interruptions === interruptionsBefore;
    chat.forget(leaving);
    chat.hold(merged, { isLoading: false, failure: undefined, first: first.first ?? chat.state().first, unread });
    chat.endArrived();
    return true;
  }

  /** The unread messages by room, with those of others that no live event has brought. */
  function withMissed(loaded: readonly ChatMessage[]): ReadonlyMap<string, number> {
    const isMissed = (message: ChatMessage) =>
      timeOf(message) > reached &&
      !sameId(message.company_user_id, chat.viewer().id) &&
      !findMessage(chat.held(), message.id);
    const { unread } = chat.state();
    const missed = loaded.filter(isMissed).map(chat.roomOf);
    if (missed.length === 0) return unread;
    const counts = new Map(unread);
    for (const room of missed) counts.set(room, (counts.get(room) ?? 0) + 1);
    return counts;
  }

  function fail(failure: ServiceFailure): false {
    if (failure.signedOut || failure.authExpired) return false;
    const found = FAILURES[String(failure.status)];
    if (!isLoaded || (kind.closesWhenRefused && found)) {
      chat.update({ isLoading: false, failure: { kind: found ?? 'other', message: failureText(failure) } });
      return false;
    }
    chat.update({ isLoading: false });
    clearTimeout(retry);
    if (!isLive && !isClosed && isUnanswered(failure)) retry = setTimeout(() => void load(), RETRY_AFTER);
    return false;
  }

  return {
    load,
    isLoaded: () => isLoaded,
    close(): void {
      isClosed = true;
      clearTimeout(retry);
    },
    open: () => void (isClosed = false),
    hasOlder: () => oldest?.older !== undefined,

    /** Live messages may have been missed since the last one. */
    interrupt(): void {
      interruptions++;
      isLive = false;
    },
    /** The next load has to go back to this message. */
    miss: (messageId: ChatMessage['id'], time: number) => void missing.set(messageId, time),
    /** A live message has come. */
    advance(time: number): void {
      if (isLive) reached = Math.max(reached, time);
    },

    async loadOlder(room: string): Promise<boolean> {
      if (!oldest?.older || chat.state().isLoadingOlder) return false;
      chat.update({ isLoadingOlder: true });
      // A chat that is paged by numbers answers with what is held already when new messages have come since.
      let merged = chat.held();
      while (oldest.older && merged === chat.held()) {
        const before = chat.held();
        const answer: Answer<Page> = await oldest.older(room);
        if (isClosed || !answer.success) {
          chat.update({ isLoadingOlder: false });
          if (!isClosed) toastFailure({ ...answer, message: undefined }, "Couldn't load earlier messages");
          return false;
        }
        merged = mergeMessages(chat.held(), before, chat.prepare(answer.messages), chat.roomOf);
        oldest = { time: Math.min(oldest.time, startOf(answer)), older: answer.older };
      }
      chat.hold(merged, { isLoadingOlder: false });
      chat.endArrived();
      return true;
    },
  };
}

export type MessageLoader = ReturnType<typeof loadMessages>;

/** The time of its first message. */
const startOf = ({ messages }: Page) => (messages[0] ? timeOf(messages[0]) : -Infinity);
