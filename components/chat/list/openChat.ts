import { type Id, sameId } from '#core/lib/sameId.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { markTaskSeen } from '#core/services/taskMessages.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import type { CurrentView } from '#core/store/state.ts';
import { asRead } from './asRead.ts';
import { chatIdOf } from './chatIdOf.ts';
import { roomSide } from './roomLabel.ts';

/** Opens the chat of an entry beside the list, in its room; a project's in its editor where there is one. */
export function openChat(store: AppStore, entry: ChatEntry, hasProjectEditor = false): void {
  const { chat_type: type = 'task' } = entry;
  const id = chatIdOf(entry);
  store.batch(() => {
    switch (type) {
      case 'direct':
      case 'group':
        if (!closeAttached(store)) return;
        store.setItem('lastOpenedChatType', type);
        store.setItem('lastOpenedChatId', id);
        store.setItem('selectedDirectChatId', id);
        break;
      case 'project':
        store.setItem('selectedDirectChatId', undefined);
        if (!hasProjectEditor) openRoom(store, type, id, entry);
        else if (closeAttached(store)) store.setItem('editProjectId', String(id));
        break;
      case 'invoice':
        store.setItem('selectedDirectChatId', undefined);
        store.openView(type, id, 'attached');
        break;
      case 'timer':
        store.setItem('selectedDirectChatId', undefined);
        store.openView(type, id, 'attached', entry);
        break;
      case 'task':
        store.setItem('selectedDirectChatId', undefined);
        openRoom(store, type, id, entry);
        if ((entry.num_unread_messages ?? 0) > 0) void readTask(store, String(id), entry);
    }
  });
}

/** Where the chat is open already, it is only asked to show the room. */
function openRoom(store: AppStore, type: CurrentView['type'], id: Id, { _room_type: room }: ChatEntry): void {
  const { currentView } = store.now();
  if (room !== undefined && currentView?.type === type && sameId(currentView.id, id)) {
    store.setItem('requestedChatRoom', room);
  } else store.openView(type, id, 'attached', room === undefined ? undefined : { initialRoom: room });
}

/** False when something in the open chat keeps it open. */
function closeAttached(store: AppStore): boolean {
  if (store.now().currentView?.position === 'attached') store.closeView();
  return store.now().currentView?.position !== 'attached';
}

/** What is unread in rooms that are not shown stays so. */
async function readTask(store: AppStore, taskId: string, { _room_type: room }: ChatEntry): Promise<void> {
  const { chats, userData } = store.now();
  const companyId = userData?.companyUser.company_id;
  const isOfTask = (chat: ChatEntry) => sameId(chat.id, taskId) || sameId(chat.task_id, taskId);
  // A row of the whole chat leads to one of its rooms, which marks itself as read.
  if (room === undefined && hasSeveralUnreadRooms(chats.find(isOfTask), companyId)) return;
  store.setItemFn('chats', (all) => all.map((chat) => (isOfTask(chat) ? asRead(chat, room, companyId) : chat)));
  const answer = await markTaskSeen(taskId, room);
  if (answer.success && typeof answer.total_unread_messages === 'number') {
    store.setItem('unreadNumMessages', answer.total_unread_messages);
  }
}

function hasSeveralUnreadRooms(chat: ChatEntry | undefined, companyId: number | undefined): boolean {
  const unread = Object.entries(chat?.unread_by_room ?? {}).filter(([, count]) => count > 0);
  return new Set(unread.map(([room]) => roomSide(room, chat!, companyId))).size > 1;
}
