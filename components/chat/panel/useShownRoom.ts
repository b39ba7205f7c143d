import { useEffect, useState } from 'react';
import type { Id } from '#core/lib/sameId.ts';
import type { RoomId } from '#core/records/chat.ts';
import { useAppContext, useSelect } from '#core/store/useAppContext.ts';
import type { ChatRoom } from '../chatRoom.ts';
import { chooseRoom, findRoom, type RoomChoice } from './roomChoice.ts';

interface RoomsOfChat {
  /** Its type and id. */
  readonly chat: Id;
  readonly rooms: readonly ChatRoom[];
  /** The room to show first, and whenever it changes. */
  readonly asked: RoomId;
  readonly isLoading: boolean;
}

/** The room that a chat panel shows, none before the chat has any, and what shows another one. */
export function useShownRoom({ chat, rooms, asked, isLoading }: RoomsOfChat) {
  const { setItem } = useAppContext();
  const [last, setLast] = useState<RoomChoice>();
  const choice = chooseRoom(last, { chat, asked, rooms, isLoading });
  if (choice !== last) setLast(choice);
  const room = findRoom(rooms, choice.room) ?? rooms[0];
  const show = (type: RoomId) => setLast((now) => now && { ...now, room: type });

  const requested = useSelect('requestedChatRoom', (type) => type);
  useEffect(() => {
    if (requested === undefined || !choice.isMade) return;
    const found = findRoom(rooms, requested);
    // oxlint-disable-next-line react/set-state-in-effect -- asked for once, by another part of the application
    if (found) show(found.roomType);
    setItem('requestedChatRoom', undefined);
  }, [requested, choice.isMade, rooms, setItem]);

  const active = choice.isMade ? room?.roomType : undefined;
  useEffect(() => {
    setItem('activeChatRoom', active);
    return () => setItem('activeChatRoom', undefined);
  }, [active, setItem]);

  return [room, show] as const;
}
