import type { Id } from '#core/lib/sameId.ts';
import { requestRoom } from '#core/navigation/requestRoom.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { markTaskSeen } from '#core/services/taskMessages.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import type { CurrentView } from '#core/store/state.ts';
import { chatViewerOf } from '../chatViewer.ts';
import { asRead } from './asRead.ts';
import { chatIdOf } from './chatIdOf.ts';
import { isChatOf } from './isChatOf.ts';
import { splitByRoom } from './splitByRoom.ts';

/** Opens the chat of an entry beside the list, in its room. */
export function openChat(store: AppStore, entry: ChatEntry): void {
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
        openRoom(store, type, id, entry);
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
function openRoom(store: AppStore, type: CurrentView['type'], id: Id, entry: ChatEntry): void {
  const { _room_type: room } = entry;
  if (room !== undefined && requestRoom(store, { type, id }, room)) return;
  // What is new there counts as read from now on. A pin doesn't know in which rooms that is.
  const counted = entry.unread_by_room ? entry : store.now().chats.find((chat) => isChatOf(chat, type, id));
  const { unread_by_room, quiet_by_room } = counted ?? {};
  const unread = unread_by_room ? { unread_by_room, quiet_by_room } : undefined;
  store.openView(type, id, 'attached', room === undefined ? unread : { ...unread, initialRoom: room });
}

/** False when something in the open chat keeps it open. */
function closeAttached(store: AppStore): boolean {
  if (store.now().currentView?.position === 'attached') store.closeView();
  return store.now().currentView?.position !== 'attached';
}

/** Reads the room that opens; the others stay unread until they are shown. */
async function readTask(store: AppStore, taskId: string, entry: ChatEntry): Promise<void> {
  const { userData, chats } = store.now();
  const viewer = chatViewerOf(userData);
  const { companyId } = viewer;
  const isTask = (chat: ChatEntry) => isChatOf(chat, 'task', taskId);
  // A pin may stand for a chat that has several rooms.
  const hasRooms = splitByRoom(chats.filter(isTask), 'last_message_at', viewer).some((line) => line._expanded_key);
  const room = entry._room_type ?? (hasRooms ? companyId : undefined);
  store.setItemFn('chats', (all) => all.map((chat) => (isTask(chat) ? asRead(chat, room, companyId) : chat)));
  const answer = await markTaskSeen(taskId, room);
  if (answer.success && typeof answer.total_unread_messages === 'number') {
    store.setItem('unreadNumMessages', answer.total_unread_messages);
  }
}
