import { useCallback, useEffect, useMemo, useRef } from 'react';
import { useSocket } from '#core/realtime/useSocket.ts';
import type { ChatType } from '#core/records/chat.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import type { TypingUser } from '../chatRoom.ts';
import { type LiveRoom, liveRoomKey } from './liveRoom.ts';
import { useTypingByRoom } from './useTypingByRoom.ts';

/** So long one sign of typing lasts; who goes on typing gives the next one after it. */
const TYPING_MS = 2000;
const NOBODY: readonly TypingUser[] = [];

interface Typing {
  /** The others who are typing in the room. */
  readonly typingUsers: readonly TypingUser[];
  /** For every change of the text. */
  readonly startTyping: () => void;
  readonly stopTyping: () => void;
}

/** Shows the others in a room that the person is typing there, and tells who else is. `chatId` is a `liveChatId`. */
export function useTyping(chatType: ChatType, chatId: string | undefined): Typing {
  const socket = useSocket();
  const me = useSelect('userData', (user) => user?.companyUser);
  const name = useSelect('userData', (user) => user?.companyUser?.name || user?.name);
  const rooms = useMemo<readonly LiveRoom[]>(() => (chatId ? [{ chatType, chatId }] : []), [chatType, chatId]);
  const room = rooms[0];
  const typing = useTypingByRoom(rooms);

  /** While the others take the person for typing: ends that. */
  const announced = useRef<{ readonly timer: ReturnType<typeof setTimeout>; readonly end: () => void }>(undefined);
  useEffect(() => () => clearTimeout(announced.current?.timer), []);

  const stopTyping = useCallback(() => {
    clearTimeout(announced.current?.timer);
    announced.current?.end();
    announced.current = undefined;
  }, []);
  const startTyping = useCallback(() => {
    if (!socket || !room || !me || announced.current) return;
    const sender = { userId: me.id, userName: name, userColor: me.color };
    socket.emit('typing-start', { ...room, ...sender });
    announced.current = {
      timer: setTimeout(stopTyping, TYPING_MS),
      end: () => socket.emit('typing-stop', { ...room, userId: me.id }),
    };
  }, [socket, room, me, name, stopTyping]);

  return { typingUsers: (room && typing.get(liveRoomKey(room))) ?? NOBODY, startTyping, stopTyping };
}
