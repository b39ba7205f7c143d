import { api } from '../api/ApiClient.ts';
import { neededNumber } from '../records/record.ts';

/** Apart from the lists of chats, since every page begins with it. */
export function getUnreadCounts() {
  return api
    .expecting<{ total_unread_messages: number; unread_notification_exist: boolean }>({
      total_unread_messages: neededNumber,
      unread_notification_exist: false,
    })
    .get('new-chats/unread-counts');
}
