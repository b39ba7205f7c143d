import { getUnreadCounts } from '../services/chats.ts';
import { currentSender, isStillSignedIn } from '../session/session.ts';
import type { AppStore } from '../store/createAppStore.ts';

/** Brings what the person has not read yet into the state. A failure leaves it as it is. */
export async function loadUnreadCounts(store: Pick<AppStore, 'batch' | 'setItem'>): Promise<void> {
  const sender = currentSender();
  const counts = await getUnreadCounts();
  if (!counts.success || !isStillSignedIn(sender)) return;
  store.batch(() => {
    store.setItem('unreadNumMessages', counts.total_unread_messages);
    store.setItem('unreadNotificationExist', counts.unread_notification_exist);
  });
}
