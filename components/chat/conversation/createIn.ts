import type { Id } from '#core/lib/sameId.ts';
import type { ChatType } from '#core/records/chat.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { createConversation } from './createConversation.ts';

/** The messages of a chat as the signed-in person sees and writes them. */
export function createIn(store: AppStore, type: ChatType, id: Id) {
  return createConversation(type, id, {
    viewer() {
      const { userData } = store.now();
      return { id: userData?.companyUser.id, name: userData?.companyUser.name || userData?.name || '' };
    },
    shownRoom: () => store.now().activeChatRoom,
    totalUnread: (total) => store.setItem('unreadNumMessages', total),
  });
}
