import { readInstant } from '#core/lib/time.ts';
import type { ChatMessage, ReadReceipt } from '#core/records/chat.ts';
import type { ShownMessage } from '../chatRoom.ts';
import { startsGroup } from '../message/startsGroup.ts';
import { dayLabel } from './dayLabel.ts';

/** What the list of a room holds. */
export type ChatItem = DayItem | DividerItem | MessageItem;

interface DayItem {
  readonly kind: 'day';
  readonly id: string;
  readonly label: string;
}

interface DividerItem {
  readonly kind: 'divider';
  readonly id: typeof NEW_MESSAGES;
}

interface MessageItem {
  readonly kind: 'message';
  readonly id: ChatMessage['id'];
  readonly message: ShownMessage;
  readonly startsGroup: boolean;
  readonly seenBy: readonly ReadReceipt[];
  /** The newest one. */
  readonly isLast: boolean;
}

/** The id of the line above the first message that the person has not seen. */
export const NEW_MESSAGES = 'new messages';
const NOBODY: readonly never[] = [];

interface ListedRoom {
  readonly messages: readonly ShownMessage[];
  /** Stands after them, whatever its day. */
  readonly notice?: ShownMessage | undefined;
  /** Index of the first message that is new to the person; -1 for none. */
  readonly firstNew: number;
  /** The other readers, by the last message that they have seen. */
  readonly seenBy: ReadonlyMap<string, readonly ReadReceipt[]>;
  /** "YYYY-MM-DD" on the viewer's clock. */
  readonly today: string;
}

/** What is the same as in the `last` list stays the same record there, so that it is not drawn again. */
export function chatItems(
  { messages, notice, firstNew, seenBy, today }: ListedRoom,
  last: readonly ChatItem[] = [],
): readonly ChatItem[] {
  const known = new Map(last.map((item) => [item.id, item]));
  const items: ChatItem[] = [];
  const add = (item: ChatItem) => {
    const before = known.get(item.id);
    items.push(before && isSame(before, item) ? before : item);
  };

  const all = notice ? [...messages, notice] : messages;
  let shownDay: string | undefined;
  for (const [at, message] of all.entries()) {
    const { day, isFirst } = placeOf(message, all[at - 1]);
    if (day !== shownDay && message !== notice) {
      shownDay = day;
      add({ kind: 'day', id: `day ${day}`, label: dayLabel(day, today) });
    }
    if (at === firstNew) add({ kind: 'divider', id: NEW_MESSAGES });
    const readers = seenBy.get(String(message.id)) ?? NOBODY;
    const isLast = at === all.length - 1;
    add({ kind: 'message', id: message.id, message, startsGroup: isFirst, seenBy: readers, isLast });
  }
  return items;
}

interface Place {
  readonly previous: ShownMessage | undefined;
  /** "YYYY-MM-DD" on the viewer's clock. */
  readonly day: string;
  /** Of a group of messages. */
  readonly isFirst: boolean;
}

/** Dates take long to read, and each message that comes has the whole conversation listed anew. */
const places = new WeakMap<ShownMessage, Place>();

function placeOf(message: ShownMessage, previous: ShownMessage | undefined): Place {
  const known = places.get(message);
  if (known && known.previous === previous) return known;
  const day = known?.day ?? readInstant(message.created_at)?.format('YYYY-MM-DD') ?? '';
  const place = { previous, day, isFirst: startsGroup(message, previous) };
  places.set(message, place);
  return place;
}

function isSame(one: ChatItem, other: ChatItem): boolean {
  const fields = Object.keys(other) as (keyof ChatItem)[];
  return fields.every((field) => one[field] === other[field]);
}
