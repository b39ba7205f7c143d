import { useMemo, useState } from 'react';
import type { ChatRoom } from '#components/chat/chatRoom.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { RoomId } from '#core/records/chat.ts';
import { useSelect } from '#core/store/useAppContext.ts';

type Counts = Readonly<Record<string, number>>;

interface RoomCounts {
  /** What was unread as the chat opened, by room. */
  readonly first?: Counts | undefined;
  /** The same of messages that do not count. */
  readonly quiet?: Counts | undefined;
  /** What has come since, to rooms that were not on show. */
  readonly live: ReadonlyMap<string, number>;
}

/**
 * Adds to the rooms of an open chat what is new in them: nothing where the person has looked since. `partsOf` names the
 * rooms on the server whose messages a tab shows.
 */
export function useRoomCounts(
  rooms: readonly ChatRoom[],
  { first, quiet, live }: RoomCounts,
  partsOf: (room: RoomId) => readonly string[],
): readonly ChatRoom[] {
  const shown = useSelect('activeChatRoom', (room) => room);
  /** How many of them were there when the person looked, by the type of the tab. */
  const [seen, setSeen] = useState<Counts>({});

  const counts = rooms.map(({ roomType }) => {
    const all = sum(partsOf(roomType), (part) => (first?.[part] ?? 0) + (live.get(part) ?? 0));
    const seenNow = sameId(roomType, shown) ? all : seen[roomType];
    // What has been read may be counted no longer.
    return { roomType, all, seen: seenNow === undefined ? undefined : Math.min(seenNow, all) };
  });
  const changed = counts.filter((count) => count.seen !== seen[count.roomType]);
  if (changed.length > 0) {
    setSeen({ ...seen, ...Object.fromEntries(changed.map((count) => [count.roomType, count.seen ?? 0])) });
  }

  const key = JSON.stringify(
    counts.map((count) => ({
      unreadCount: count.all - (count.seen ?? 0),
      quietCount: count.seen === undefined ? sum(partsOf(count.roomType), (part) => quiet?.[part] ?? 0) : 0,
    })),
  );
  return useMemo(() => {
    const news = JSON.parse(key) as readonly Pick<ChatRoom, 'unreadCount' | 'quietCount'>[];
    return rooms.map((room, at) => ({ ...room, ...news[at] }));
  }, [rooms, key]);
}

const sum = (parts: readonly string[], countOf: (part: string) => number) =>
  parts.reduce((total, part) => total + countOf(part), 0);
