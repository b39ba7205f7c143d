import { useMemo, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { RoomId } from '#core/records/chat.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import type { ChatRoom } from '../chatRoom.ts';

type Counts = Readonly<Record<string, number>>;
type LiveCounts = ReadonlyMap<string, number>;

interface RoomCounts {
  /** What the server last told to be unread, by room; the same record until it tells anew. */
  readonly told?: Counts | undefined;
  /** The same of messages that do not count. */
  readonly quiet?: Counts | undefined;
  /** What has come since the chat opened, to rooms that were not on show. */
  readonly live: LiveCounts;
}

const NOTHING: Counts = {};

/**
 * Adds to the rooms of an open chat what is new in them: nothing where the person has looked since. `partsOf` names the
 * rooms on the server whose messages a tab shows.
 */
export function useRoomCounts(
  rooms: readonly ChatRoom[],
  { told, quiet, live }: RoomCounts,
  partsOf: (room: RoomId) => readonly string[],
): readonly ChatRoom[] {
  const shown = useSelect('activeChatRoom', (room) => room);
  const known = useKnown(told, live);
  /** How many of them were there when the person looked, by the type of the tab. */
  const [looked, setLooked] = useState({ told, seen: NOTHING });
  const seen = looked.told === told ? looked.seen : NOTHING;

  const counts = rooms.map(({ roomType }) => {
    const all = sum(partsOf(roomType), (part) => (told?.[part] ?? 0) + (live.get(part) ?? 0) - (known.get(part) ?? 0));
    const seenNow = sameId(roomType, shown) ? all : seen[roomType];
    // What has been read may be counted no longer.
    return { roomType, all, seen: seenNow === undefined ? undefined : Math.min(seenNow, all) };
  });
  const changed = counts.filter((count) => count.seen !== seen[count.roomType]);
  if (changed.length > 0) {
    const now = Object.fromEntries(changed.map((count) => [count.roomType, count.seen ?? 0]));
    setLooked({ told, seen: { ...seen, ...now } });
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

/** How many of the live messages the server had counted when it last told. They start anew in a room that was shown. */
function useKnown(told: RoomCounts['told'], live: LiveCounts): LiveCounts {
  const [last, setLast] = useState({ told, known: live });
  const known = last.told === told ? last.known : live;
  const isOver = ([room, count]: readonly [string, number]) => (live.get(room) ?? 0) < count;
  const kept = [...known].some(isOver) ? new Map([...known].filter((entry) => !isOver(entry))) : known;
  if (last.told !== told || kept !== last.known) setLast({ told, known: kept });
  return kept;
}

const sum = (parts: readonly string[], countOf: (part: string) => number) =>
  parts.reduce((total, part) => total + countOf(part), 0);
