/*
 * Hands the pin functions and the typing state down to the rows, past the components between.
 */
import { createContext } from 'react';
import type { TypingByRoom } from '#components/chat/typing/useTypingByRoom.ts';
import type { ChatLists } from '../lists/chatLists.ts';

/** What the rows of all lists share. */
interface RowsContext extends Pick<ChatLists, 'isPinned' | 'onPinToggle'> {
  readonly typing: TypingByRoom;
}

/**
 * Without a provider above, readers get undefined.
 */
export const ChatRowsContext = createContext<RowsContext | undefined>(undefined);
