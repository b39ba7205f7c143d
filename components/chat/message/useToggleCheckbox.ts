import { useCallback } from 'react';
import { useChat } from '../chatContext.ts';
import type { ShownMessage } from '../chatRoom.ts';
import { toggleCheckbox } from './toggleCheckbox.ts';

/** Saves a message with the box on one of its lines ticked or cleared. */
export function useToggleCheckbox({ id, message: text }: Pick<ShownMessage, 'id' | 'message'>) {
  const { conversation } = useChat();
  return useCallback(
    (line: number, isTicked: boolean) => {
      if (conversation.tick) return void conversation.tick(id, line, isTicked);
      const changed = toggleCheckbox(text, line, isTicked);
      if (changed !== undefined) void conversation.edit(id, changed);
    },
    [conversation, id, text],
  );
}
