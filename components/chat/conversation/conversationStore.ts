import type { Id } from '#core/lib/sameId.ts';
import type { ChatMessage, ChatType } from '#core/records/chat.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import type { ShownMessage } from '../chatRoom.ts';
import { CHAT_KINDS } from './chatKinds.ts';
import type { Conversation } from './conversation.ts';
import { findArrived } from './findArrived.ts';
import { type HeldMessages, putMessage } from './heldMessages.ts';
import { openOutbox, showUnsent, type UnsentMessage } from './outbox.ts';
import { showMessages } from './showMessages.ts';
import { storedMessage, withoutWords } from './storedMessage.ts';

/** The signed-in company user, who writes. */
export interface Writer {
  /** None after signing out. */
  readonly id: number | undefined;
  readonly name: string;
}

/** What is drawn of a conversation. */
export interface ConversationState extends Pick<
  Conversation,
  'isLoading' | 'failure' | 'messages' | 'unread' | 'isLoadingOlder'
> {
  /** What the first page says besides its messages. */
  readonly first: object | undefined;
}

const AT_FIRST: ConversationState = {
  isLoading: true,
  failure: undefined,
  messages: new Map(),
  unread: new Map(),
  isLoadingOlder: false,
  first: undefined,
};

/** Stored messages that stand for sent ones, by chat: also those that were sent before it was closed and opened again. */
const answered = new Map<string, ChatMessage['id'][]>();
registerPersonalState(() => answered.clear());
/** Older ones are known by their time. */
const MOST_ANSWERED = 50;

/** What all that happens in a conversation shares: what the server has, and what it is not known to have. */
export function createConversationStore(type: ChatType, id: Id, viewer: () => Writer) {
  const kind = CHAT_KINDS[type];
  const outbox = openOutbox(type, id);
  const listeners = new Set<() => void>();
  /** When messages were deleted: an answer that was on its way by then still has their words. */
  const deletions = new Map<ChatMessage['id'], string>();
  /** Unsent messages whose end this conversation knows. */
  const ended = new Set<ChatMessage['id']>();
  /** The stored messages that have taken the place of sent ones. */
  const storedAs = new Map<ChatMessage['id'], ChatMessage['id']>();
  /** Those that are looked for on the server before they are sent again. */
  const sought = new Set<ChatMessage['id']>();
  const matched = answered.get(`${type} ${id}`) ?? [];
  answered.set(`${type} ${id}`, matched);
  let held: HeldMessages = new Map();
  let state = AT_FIRST;
  let unsent = outbox.now();
  /** Another window has ended these: it has sent them, or given them up. They stay until a load tells. */
  let leaving: readonly UnsentMessage[] = [];
  /** The outbox is being changed in several steps. */
  let isEnding = false;

  const roomOf = (message: Pick<ChatMessage, 'room_type'>) => kind.roomOf(message.room_type);

  function update(fields: Partial<ConversationState> = {}): void {
    const next = { ...state, ...fields, messages: showMessages(state.messages, held, shownUnsent()) };
    const isSame = (Object.keys(next) as (keyof ConversationState)[]).every((key) => next[key] === state[key]);
    if (isSame) return;
    state = next;
    for (const listener of listeners) listener();
  }

  /** By room. One that has just arrived is there already, though the answer to it is not. */
  function shownUnsent(): ReadonlyMap<string, readonly ShownMessage[]> {
    const all = [...leaving, ...outbox.now()];
    const sent = all.filter((message) => message.mayHaveArrived);
    const arrived = sent.length > 0 ? findArrived(sent, held, kind.takesOurIds === true) : undefined;
    const rooms = new Map<string, ShownMessage[]>();
    for (const message of all) {
      if (arrived?.has(message)) continue;
      rooms.set(message.room, [...(rooms.get(message.room) ?? []), showUnsent(message)]);
    }
    return rooms;
  }

  /** The server has an unsent message as `stored`, which therefore stands for no other one; or it was given up. */
  function end(unsentId: ChatMessage['id'], stored?: ChatMessage): void {
    isEnding = true;
    ended.add(unsentId);
    if (stored) {
      storedAs.set(unsentId, stored.id);
      matched.push(stored.id);
      if (matched.length > MOST_ANSWERED) matched.shift();
      held = putMessage(held, stored, roomOf(stored));
      for (const other of outbox.now()) {
        if (kind.takesOurIds || other.id === unsentId) continue;
        outbox.change(other.id, { others: [...other.others, stored.id] });
      }
    }
    outbox.remove(unsentId);
    isEnding = false;
    update();
  }

  return {
    type,
    id,
    kind,
    viewer,
    outbox,
    sought,
    deletions,
    storedAs,
    /** Stored messages that stand for sent ones already, and so for no other one. */
    matched: (): readonly ChatMessage['id'][] => matched,
    roomOf,
    update,
    end,
    state: () => state,
    held: () => held,
    subscribe(listener: () => void): () => void {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },

    hold(next: HeldMessages, fields?: Partial<ConversationState>): void {
      held = next;
      update(fields);
    },

    /** Messages as they are held: without those that are gone. */
    prepare(messages: readonly ChatMessage[]): readonly ChatMessage[] {
      return messages
        .map(storedMessage)
        .map((message) => {
          const deletedAt = deletions.get(message.id);
          return deletedAt && !message.deleted_at ? withoutWords(message, deletedAt) : message;
        })
        .filter((message) => !kind.dropsDeleted || !message.deleted_at);
    },

    /** Ends those unsent messages that the server turns out to have. */
    endArrived(): void {
      if (isEnding) return;
      const unanswered = outbox.now().filter((message) => message.mayHaveArrived);
      const isLost = ({ id: unsentId, hasFailed }: UnsentMessage) => hasFailed || sought.has(unsentId);
      const lost = unanswered.filter(isLost);
      if (lost.length === 0) return;
      // What is just being sent may have arrived as well; the answer to it will tell.
      const underWay = unanswered.filter((message) => !isLost(message));
      for (const [message, stored] of findArrived([...underWay, ...lost], held, kind.takesOurIds === true)) {
        if (lost.includes(message) && outbox.get(message.id)) end(message.id, stored);
      }
    },

    /** Takes over what was typed, sent and given up, here or in another window. Returns what only a load can tell of. */
    followOutbox(): readonly UnsentMessage[] {
      const now = outbox.now();
      for (const { id: kept } of now) {
        if (!unsent.some((message) => message.id === kept)) ended.delete(kept); // it was given up here, and is back
      }
      const gone = unsent.filter(
        (message) => !ended.has(message.id) && !now.some(({ id: kept }) => kept === message.id),
      );
      unsent = now;
      leaving = [...leaving, ...gone];
      update();
      return gone;
    },
    leaving: () => leaving,
    forget(gone: readonly UnsentMessage[]): void {
      leaving = leaving.filter((message) => !gone.includes(message));
    },
  };
}

export type ConversationStore = ReturnType<typeof createConversationStore>;
