import type { Routes } from '../call.ts';
import { countUnread, unreadActivity } from './unread.ts';

export const chats: Routes = {
  'GET new-chats/unread-counts': {
    for: 'signed-in',
    answer: ({ records, me }) => ({
      total_unread_messages: countUnread(records, me),
      unread_notification_exist: unreadActivity(records, me).length > 0,
    }),
  },
};
