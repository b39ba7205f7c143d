import { useEffect, useMemo, useRef, useSyncExternalStore } from 'react';
import { useSocket } from '#core/realtime/useSocket.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import type { TypingUser } from '../chatRoom.ts';
import { type LiveRoom, liveRoomKey } from './liveRoom.ts';
import { typingRoomsOn } from './TypingRooms.ts';

/** Who is typing, by `liveRoomKey`. */
export type TypingByRoom = ReadonlyMap<string, readonly TypingUser[]>;
const NOBODY: TypingByRoom = new Map();
const subscribeToNothing = () => () => undefined;

/**
 * Who is typing in these rooms, by `liveRoomKey`; rooms where nobody types are missing. The map, and the list of each
 * room, stay the same until somebody there begins or stops. Keep the same `rooms` while they are the same.
 */
export function useTypingByRoom(rooms: readonly LiveRoom[]): TypingByRoom {
  const socket = useSocket();
  const shared = socket && typingRoomsOn(socket);
  const viewerId = useSelect('userData', (me) => me?.companyUser?.id);
  const wanted = useMemo(() => new Set(rooms.map(liveRoomKey)), [rooms]);
  useEffect(() => shared?.hold(rooms, viewerId), [shared, rooms, viewerId]);

  const last = useRef(NOBODY);
  return useSyncExternalStore(shared?.typing.subscribe ?? subscribeToNothing, () => {
    const typing = new Map([...(shared?.typing.now() ?? NOBODY)].filter(([key]) => wanted.has(key)));
    const isSame =
      typing.size === last.current.size && [...typing].every(([key, users]) => last.current.get(key) === users);
    if (!isSame) last.current = typing;
    return last.current;
  });
}
