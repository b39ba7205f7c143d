/*
 * Builds the single request case for unread chat counts.
 */
import * as unreadCounts from '../unreadCounts.ts';
import { sends } from './sends.ts';

export const requests = sends(unreadCounts, {
  getUnreadCounts: [[[], 'GET new-chats/unread-counts']],
});
