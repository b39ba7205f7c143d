import { useContext, useEffect } from 'react';
import { asRead } from '#components/chat/list/asRead.ts';
import { chatIdOf } from '#components/chat/list/chatIdOf.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { type Id, sameId } from '#core/lib/sameId.ts';
import type { RoomId } from '#core/records/chat.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { markTimerMessagesRead } from '#core/services/timerMessages.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import type { useFullList } from './useFullList.ts';

type Chats = readonly ChatEntry[];
type Lists = Readonly<Record<'direct' | 'projects' | 'invoices' | 'timers', ReturnType<typeof useFullList>>>;

/** What is open has no unread messages: of a task or project the room that is shown, of all others the whole chat. */
export function useReadResets({ direct, projects, invoices, timers }: Lists): void {
  const store = useContext(StoreContext)!;
  const tasks = useSelect('chats', (chats) => chats);
  const view = useSelect('currentView', (open) => open);
  const shownRoom = useSelect('activeChatRoom', (room) => room);
  const directId = useSelect('selectedDirectChatId', (id) => id);
  const companyId = useSelect('userData', (userData) => userData?.companyUser.company_id);

  useEffect(() => {
    const { activeChatRoom: room } = store.now(); // that of a chat which has just closed is gone by now
    if (view?.type === 'task' && room !== undefined) {
      store.setItemFn('chats', (chats) => withRead(chats, view.id, room, companyId));
    }
    if (view?.type === 'project' && room !== undefined) {
      projects.setChats((chats) => withRead(chats, view.id, room, companyId));
    }
    // An answer may bring back what is read meanwhile, so each new list is looked at.
  }, [store, view, shownRoom, companyId, tasks, projects]);

  const { type, id } = view ?? {};
  useEffect(() => {
    if (id === undefined) return;
    if (type === 'invoice') invoices.setChats((chats) => withRead(chats, id));
    if (type === 'timer') timers.setChats((chats) => withRead(chats, id));
  }, [type, id, invoices, timers]);
  useEffect(() => {
    if (type === 'timer' && id !== undefined) void markTimerMessagesRead(Number(id));
  }, [type, id]);
  useEffect(() => {
    if (directId !== undefined) direct.setChats((chats) => withRead(chats, directId));
  }, [directId, direct]);
}

/** The same list when there is nothing to read. */
function withRead(chats: Chats, id: Id, room?: RoomId, companyId?: number): Chats {
  const at = chats.findIndex((chat) => sameId(chat.id, id) || sameId(chatIdOf(chat), id));
  const chat = chats[at];
  if (!chat || ((chat.num_unread_messages ?? 0) === 0 && !chat.has_quiet_unread)) return chats;
  const read = asRead(chat, room, companyId);
  const isSame =
    isEqualObject(read.unread_by_room, chat.unread_by_room ?? {}) &&
    isEqualObject(read.quiet_by_room, chat.quiet_by_room ?? {}) &&
    read.num_unread_messages === chat.num_unread_messages;
  return isSame ? chats : chats.with(at, read);
}
