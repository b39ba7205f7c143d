import { createContext, useContext } from 'react';

/** What the view around a chat of formatted messages lets people do with their own. */
export interface RichChat {
  readonly canEdit: boolean;
  readonly canDelete: boolean;
}

export const RichChatContext = createContext<RichChat>({ canEdit: false, canDelete: false });

export const useRichChat = () => useContext(RichChatContext);
