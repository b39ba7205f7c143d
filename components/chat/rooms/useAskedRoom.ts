import { useMemo } from 'react';
import type { RoomId } from '#core/records/chat.ts';
import type { ChatRoom } from '../chatRoom.ts';
import type { Conversation } from '../conversation/conversation.ts';
import { findRoom } from '../panel/roomChoice.ts';

/**
 * Some rooms are only known from other answers than the messages. Until these are there, a chat that was opened in such a
 * room is still loading; else it would open in another one.
 */
export function useAskedRoom(
  conversation: Conversation,
  rooms: readonly ChatRoom[],
  asked: RoomId | undefined,
  isPending: boolean,
): Conversation {
  const isAwaited = isPending && asked !== undefined && !findRoom(rooms, asked);
  return useMemo(() => (isAwaited ? { ...conversation, isLoading: true } : conversation), [isAwaited, conversation]);
}
