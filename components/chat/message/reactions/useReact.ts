import type { ChatMessage } from '#core/records/chat.ts';
import { useChat } from '../../chatContext.ts';

/** Adds the person's reaction to a message, or takes it back. */
export function useReact(id: ChatMessage['id']) {
  const { conversation, rain } = useChat();
  return (emoji: string) => {
    rain([emoji]);
    void conversation.react?.(id, emoji);
  };
}
