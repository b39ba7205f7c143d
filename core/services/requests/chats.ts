import * as chats from '../chats.ts';
import { sends } from './sends.ts';

export const requests = sends(chats, {
  getUnreadCounts: [[[], 'GET new-chats/unread-counts']],
});
