import { raisePageEvent } from '../navigation/pageEvents.ts';
import { requestRoom } from '../navigation/requestRoom.ts';
import { notify } from '../notify.ts';
import type { AppStore } from '../store/createAppStore.ts';
import type { Notice } from './notices.ts';
import { openTarget } from './openTarget.ts';
import { showSystemNotice } from './showSystemNotice.ts';

const CHATS: readonly unknown[] = ['task_message', 'project_message', 'invoice_message', 'direct_chat'];

/** Tells the person in the app, and beside it in the way that the desktop or the browser has. */
export function showNotice(store: AppStore, { title, body, target }: Notice): void {
  const { taskId, projectId, type, room } = target;
  const openRoom = (of: 'task' | 'project', id: string) => {
    if (room === undefined) store.openView(of, id);
    else if (!requestRoom(store, { type: of, id }, room)) store.openView(of, id, 'standalone', { initialRoom: room });
  };
  const open = taskId
    ? () => openRoom('task', taskId)
    : projectId
      ? () => openRoom('project', projectId)
      : type === 'VAULT_ACCESS_REQUEST'
        ? () => raisePageEvent('open-vault')
        : type === 'direct_chat' || type === 'invoice_message'
          ? () => openTarget(store, target)
          : undefined;
  notify({ kind: 'news', title, body, open });
  // A company may want its chats read in the program alone: others see a screen that is locked or shared.
  const isPrivate = CHATS.includes(type) && store.now().companySettings.show_chat_in_notifications === false;
  showSystemNotice({ title, body: isPrivate ? 'New message' : body, target });
}
