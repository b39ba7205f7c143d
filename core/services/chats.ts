import { api } from '../api/ApiClient.ts';

export function getUnreadCounts() {
  return api.get<{ total_unread_messages: number; unread_notification_exist: boolean }>('new-chats/unread-counts');
}
