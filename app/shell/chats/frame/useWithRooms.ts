import { useMemo } from 'react';
import type { Conversation } from '#components/chat/conversation/conversation.ts';

/** Holds a chat back until its rooms are known: it would open in another one than the room that was asked for. */
export function useWithRooms<Chat extends Conversation>(conversation: Chat, areRoomsLoading: boolean): Chat {
  return useMemo(
    () => (areRoomsLoading && !conversation.failure ? { ...conversation, isLoading: true } : conversation),
    [conversation, areRoomsLoading],
  );
}
