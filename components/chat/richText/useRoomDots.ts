import { useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { ChatRoom } from '../chatRoom.ts';
import { timeOf } from '../message/timeOf.ts';

/** When the last message of each room was written, as far as the viewer knows of it. */
type SeenTimes = Readonly<Record<string, number>>;

/** The rooms that somebody else has written in since the viewer last had them on show. */
export function useRoomDots(
  rooms: readonly ChatRoom[],
  current: ChatRoom,
  isLoading: boolean,
  viewerId: number,
): ReadonlySet<ChatRoom> {
  const [seen, setSeen] = useState<SeenTimes>({});
  const next = seenTimes(seen, rooms, current, isLoading);
  if (next !== seen) setSeen(next);
  return new Set(
    rooms.filter(({ roomType, messages }) => {
      const last = messages.at(-1);
      return last && !sameId(last.company_user_id, viewerId) && timeOf(last) > next[roomType]!;
    }),
  );
}

function seenTimes(seen: SeenTimes, rooms: readonly ChatRoom[], current: ChatRoom, isLoading: boolean): SeenTimes {
  const isSeen = (room: ChatRoom) => isLoading || room === current || seen[room.roomType] === undefined;
  const times = rooms.filter(isSeen).map(({ roomType, messages }) => {
    const last = messages.at(-1);
    return [String(roomType), last ? timeOf(last) : 0] as const;
  });
  return times.some(([room, time]) => seen[room] !== time) ? { ...seen, ...Object.fromEntries(times) } : seen;
}
