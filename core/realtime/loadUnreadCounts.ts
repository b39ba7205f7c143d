import { getUnreadCounts } from '../services/unreadCounts.ts';
import { currentSender, isStillSignedIn } from '../session/session.ts';
import type { AppStore } from '../store/createAppStore.ts';

type Store = Pick<AppStore, 'now' | 'batch' | 'setItem'>;

/** Brings what the person has not read yet into the state. A failure leaves it as it is. */
export async function loadUnreadCounts(store: Store): Promise<void> {
  const sender = currentSender();
  const before = store.now();
  const counts = await getUnreadCounts();
  if (!counts.success || !isStillSignedIn(sender)) return;
  const { unreadNumMessages, unreadNotificationExist } = store.now();
  const isOutdated =
    unreadNumMessages !== before.unreadNumMessages || unreadNotificationExist !== before.unreadNotificationExist;
  if (isOutdated) return loadUnreadCounts(store); // news came while the server answered, which may not know of it yet
  store.batch(() => {
    store.setItem('unreadNumMessages', counts.total_unread_messages);
    store.setItem('unreadNotificationExist', counts.unread_notification_exist);
  });
}
