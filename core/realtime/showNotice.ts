import { desktopBridge } from '../desktop/desktopBridge.ts';
import { resolveLink, safeLink } from '../lib/links.ts';
import { raisePageEvent } from '../navigation/pageEvents.ts';
import { requestRoom } from '../navigation/requestRoom.ts';
import { notify } from '../notify.ts';
import { registerPersonalState } from '../session/personalState.ts';
import { settings } from '../settings.ts';
import type { AppStore } from '../store/createAppStore.ts';
import type { Notice } from './notices.ts';
import { openTarget } from './openTarget.ts';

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

  try {
    const bridge = desktopBridge();
    if (bridge?.showNotification) bridge.showNotification(title, body, target);
    else showInBrowser({ title, body, target });
  } catch (error) {
    // Some browsers have the call and refuse it. The toast has told it already.
    console.warn('[Realtime] The notification could not be shown:', error);
  }
}

const shown = new Set<Notification>();
// The system would go on showing the messages of somebody who has left.
registerPersonalState(() => {
  for (const notification of shown) notification.close();
  shown.clear();
});

/** Permission is never asked for here. */
function showInBrowser({ title, body, target }: Notice): void {
  if (!('Notification' in window) || Notification.permission !== 'granted') return;
  const notification = new Notification(title, { body, icon: settings.APP_ICON_URL });
  shown.add(notification);
  notification.addEventListener('close', () => shown.delete(notification));
  notification.addEventListener('click', (click) => {
    click.preventDefault();
    const link = safeLink(resolveLink(target.link)?.href);
    if (link) window.open(link, '_blank', 'noopener,noreferrer');
  });
}
