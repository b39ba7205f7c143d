import { useContext } from 'react';
import { ChatListItem } from '#components/chat/list/ChatListItem.tsx';
import { chatRoomKey } from '#components/chat/list/chatRoomKey.ts';
import { usualRoom } from '#components/chat/list/usualRoom.ts';
import { liveRoomKey } from '#components/chat/typing/TypingRooms.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { ChatRowsContext } from './chatRows.ts';

/** One chat of the drawer, with its pin and who is typing there. */
export function ChatRow({ chat }: { readonly chat: ChatEntry }) {
  const { isPinned, onPinToggle, typing } = useContext(ChatRowsContext)!;
  const companyId = useSelect('userData', (userData) => userData?.companyUser.company_id);
  const isGuest = useSelect('userData', (userData) => userData?.role === 'guest_user');
  const room = usualRoom(chat, { companyId, isGuest });
  return (
    <ChatListItem
      chat={chat}
      isPinned={isPinned(chat)}
      onPinToggle={onPinToggle}
      typingUsers={typing.get(liveRoomKey(chatRoomKey(chat, room)))}
    />
  );
}
