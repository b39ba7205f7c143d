import { createContext } from 'react';
import type { ChatLists, TypingByRoom } from '../chatLists.ts';

/** What the rows of all lists share. */
interface ChatRows extends Pick<ChatLists, 'isPinned' | 'onPinToggle'> {
  readonly typing: TypingByRoom;
}

export const ChatRowsContext = createContext<ChatRows | undefined>(undefined);
