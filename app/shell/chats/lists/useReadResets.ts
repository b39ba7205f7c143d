import { useContext, useEffect } from 'react';
import { asRead } from '#components/chat/list/asRead.ts';
import { isChatOf } from '#components/chat/list/isChatOf.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import type { Id } from '#core/lib/sameId.ts';
import type { RoomId } from '#core/records/chat.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { markTimerMessagesRead } from '#core/services/timerMessages.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import type { useFullList } from './useFullList.ts';

type Chats = readonly ChatEntry[];
interface Opened {
  readonly type: string;
  readonly id: Id;
}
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
      store.setItemFn('chats', (chats) => withRead(chats, view, room, companyId));
    }
    if (view?.type === 'project' && room !== undefined) {
      projects.setChats((chats) => withRead(chats, view, room, companyId));
    }
    // An answer may bring back what is read meanwhile, so each new list is looked at.
  }, [store, view, shownRoom, companyId, tasks, projects]);

  const { type, id } = view ?? {};
  useEffect(() => {
    if (id === undefined) return;
    if (type === 'invoice') invoices.setChats((chats) => withRead(chats, { type, id }));
    if (type === 'timer') timers.setChats((chats) => withRead(chats, { type, id }));
  }, [type, id, invoices, timers]);
  useEffect(() => {
    if (type === 'timer' && id !== undefined) void markTimerMessagesRead(Number(id));
  }, [type, id]);
  useEffect(() => {
    if (directId !== undefined) direct.setChats((chats) => withRead(chats, { type: 'direct', id: directId }));
  }, [directId, direct]);
}

/** The same list when there is nothing to read. */
function withRead(chats: Chats, { type, id }: Opened, room?: RoomId, companyId?: number): Chats {
  const at = chats.findIndex((chat) => isChatOf(chat, type, id));
  const chat = chats[at];
  if (!chat || ((chat.num_unread_messages ?? 0) === 0 && !chat.has_quiet_unread)) return chats;
  const read = asRead(chat, room, companyId);
  const isSame =
    isEqualObject(read.unread_by_room, chat.unread_by_room ?? {}) &&
    isEqualObject(read.quiet_by_room, chat.quiet_by_room ?? {}) &&
    read.num_unread_messages === chat.num_unread_messages;
  return isSame ? chats : chats.with(at, read);
}
