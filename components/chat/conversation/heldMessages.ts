import type { ChatMessage } from '#core/records/chat.ts';
import { mergeLoaded } from '#core/store/mergeLoaded.ts';
import { timeOf } from '../message/timeOf.ts';

/** The messages that the server is known to have, by room, oldest first. What stays the same keeps its record. */
export type HeldMessages = ReadonlyMap<string, readonly ChatMessage[]>;

/** Messages by room, in their order. */
export type ByRoom = (message: ChatMessage) => string;

/**
 * Brings what is held up to date with loaded messages. `before` is what was held when they were asked for: whatever has
 * changed, come or gone since then is newer. Those that they lack are gone where `isCovered` says so.
 */
export function mergeMessages(
  now: HeldMessages,
  before: HeldMessages,
  loaded: readonly ChatMessage[],
  roomOf: ByRoom,
  isCovered?: (message: ChatMessage) => boolean,
): HeldMessages {
  const rooms = new Map<string, ChatMessage[]>();
  for (const message of loaded) {
    const room = roomOf(message);
    rooms.set(room, [...(rooms.get(room) ?? []), message]);
  }
  let merged = now;
  for (const room of new Set([...now.keys(), ...rooms.keys()])) {
    if (!isCovered && !rooms.has(room)) continue;
    const [held = [], former = []] = [now.get(room), before.get(room)];
    merged = withRoom(merged, room, mergeLoaded({ now: held, before: former }, rooms.get(room) ?? [], isCovered));
  }
  return merged;
}

/** Puts a message into its room by its time, in place of the one with its id. */
export function putMessage(held: HeldMessages, message: ChatMessage, room: string): HeldMessages {
  const messages = held.get(room) ?? [];
  const at = messages.findLastIndex(({ id }) => id === message.id);
  if (at >= 0) return withRoom(held, room, messages.with(at, message));
  return withRoom(held, room, [...messages, message]);
}

/** Changes one message in whichever room it is; `undefined` takes it out. */
export function changeMessage(
  held: HeldMessages,
  id: ChatMessage['id'],
  change: (message: ChatMessage) => ChatMessage | undefined,
): HeldMessages {
  for (const [room, messages] of held) {
    const at = messages.findLastIndex((message) => message.id === id);
    if (at < 0) continue;
    const changed = change(messages[at]!);
    return withRoom(held, room, changed ? messages.with(at, changed) : messages.toSpliced(at, 1));
  }
  return held;
}

export function findMessage(held: HeldMessages, id: ChatMessage['id']): ChatMessage | undefined {
  for (const messages of held.values()) {
    const found = messages.findLast((message) => message.id === id);
    if (found) return found;
  }
  return undefined;
}

/** The time of the newest message, of all rooms; 0 without any. */
export function newestTime(held: HeldMessages): number {
  return Math.max(0, ...[...held.values()].map((messages) => (messages.length ? timeOf(messages.at(-1)!) : 0)));
}

/** In the order of their times. */
export function inOrder<Message extends ChatMessage>(messages: readonly Message[]): readonly Message[] {
  const isOrdered = messages.every((message, at) => at === 0 || timeOf(messages[at - 1]!) <= timeOf(message));
  return isOrdered ? messages : messages.toSorted((one, other) => timeOf(one) - timeOf(other));
}

function withRoom(held: HeldMessages, room: string, messages: readonly ChatMessage[]): HeldMessages {
  const before = held.get(room);
  const ordered = inOrder(messages);
  const isSame = before?.length === ordered.length && ordered.every((message, at) => message === before[at]);
  return isSame ? held : new Map(held).set(room, ordered);
}
