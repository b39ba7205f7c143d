/*
 * Joins one chat with what the drawer shares through `ChatRowsContext`, so that pins and typing
 * reach a row without passing through the lists between.
 */
import { useContext } from 'react';
import { useChatViewer } from '#components/chat/chatViewer.ts';
import { ChatListItem } from '#components/chat/list/ChatListItem.tsx';
import { chatRoomKey } from '#components/chat/list/chatRoomKey.ts';
import { usualRoom } from '#components/chat/list/usualRoom.ts';
import { liveRoomKey } from '#components/chat/typing/liveRoom.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { ChatRowsContext } from './chatRowsContext.ts';

/** One chat of the drawer, with its pin and who is typing there. */
export function ChatRow({ chat }: { readonly chat: ChatEntry }) {
  // Has to be rendered inside the provider that `ChatsDrawer` puts around its lists.
  const { isPinned, onPinToggle, typing } = useContext(ChatRowsContext)!;
  // Typing is looked up for this one room of the chat, not for its others.
  const room = usualRoom(chat, useChatViewer());
  return (
    <ChatListItem
      chat={chat}
      isPinned={isPinned(chat)}
      onPinToggle={onPinToggle}
      typingUsers={typing.get(liveRoomKey(chatRoomKey(chat, room)))}
    />
  );
}
