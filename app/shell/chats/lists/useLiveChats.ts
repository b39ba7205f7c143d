import { useContext } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { serverNow } from '#core/lib/time.ts';
import { SUPPORT_ROOM } from '#core/records/chat.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { StoreContext, useStoreEvent } from '#core/store/useAppContext.ts';
import { afterMessage, afterTaskMessage, isWritten, ownCounts } from './afterMessage.ts';
import type { useFullList } from './useFullList.ts';
import type { useTaskChats } from './useTaskChats.ts';

interface Lists {
  readonly tasks: Pick<ReturnType<typeof useTaskChats>, 'isListed' | 'refresh'>;
  readonly projects: ReturnType<typeof useFullList>;
  readonly direct: ReturnType<typeof useFullList>;
}

/** Brings live messages into the lists. */
export function useLiveChats({ tasks, projects, direct }: Lists): void {
  const store = useContext(StoreContext)!;

  function recipientIn(type: string, id: string) {
    const { userData, currentView: view, activeChatRoom } = store.now();
    const { id: companyUserId, company_id: companyId } = userData!.companyUser;
    const isOpen = view?.type === type && sameId(view.id, id);
    return { companyUserId, companyId, shownRoom: isOpen ? activeChatRoom : undefined };
  }

  useStoreEvent('newMessage', (event) => {
    const { item_type, type, task_id: taskId, project_id: projectId } = event;
    if (item_type === 'TASK_MESSAGE' && taskId && type !== 'task_updated') {
      const known = store.now().chats.find((chat) => sameId(chat.id, taskId));
      // A ticket has a place and a number of its own.
      if (!known && sameId(event.room_type, SUPPORT_ROOM)) return;
      const recipient = recipientIn('task', taskId);
      const { chat, isNew } = afterTaskMessage(known, event, recipient);
      const hasTotal = ownCounts(event, recipient.companyUserId)?.total_unread_messages !== undefined;
      store.batch(() => {
        store.setItemFn('chats', (chats) => (known ? replaced(chats, known, chat) : [chat, ...chats]));
        if (isNew && !hasTotal) store.setItemFn('unreadNumMessages', (count) => count + 1);
      });
      if (!known || !tasks.isListed(chat)) tasks.refresh(); // the server knows its other names, and whether it is listed at all
    }
    if (item_type === 'PROJECT_MESSAGE' && projectId) {
      const known = projects.chats.find((chat) => sameId(chat.id, projectId));
      if (!known) return void projects.load();
      projects.setChats((chats) =>
        chats.map((chat) =>
          sameId(chat.id, projectId) ? afterMessage(chat, event, recipientIn('project', projectId)).chat : chat,
        ),
      );
    }
  });

  useStoreEvent('newDirectChatMessage', ({ chat_id: id, message }) => {
    if (id === undefined || typeof message !== 'object' || !message) return;
    const { userData, selectedDirectChatId } = store.now();
    const isSeen = sameId(selectedDirectChatId, id) || sameId(message.company_user_id, userData!.companyUser.id);
    const isNew = !isSeen && isWritten(message);
    if (isNew) store.setItemFn('unreadNumMessages', (count) => count + 1);
    if (!direct.chats.some((chat) => sameId(chat.id, id))) return void direct.load();
    direct.setChats((chats) =>
      chats.map((chat) =>
        sameId(chat.id, id)
          ? {
              ...chat,
              last_task_message_created_at: message.created_at || serverNow(),
              num_unread_messages: isSeen ? 0 : (chat.num_unread_messages ?? 0) + (isNew ? 1 : 0),
            }
          : chat,
      ),
    );
  });
}

function replaced(chats: readonly ChatEntry[], known: ChatEntry, next: ChatEntry): readonly ChatEntry[] {
  return chats.map((chat) => (chat === known ? next : chat));
}
