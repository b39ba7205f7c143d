import * as pinnedChats from '../pinnedChats.ts';
import { form, sends } from './sends.ts';

export const requests = sends(pinnedChats, {
  toggleChatPin: [
    [['invoice', '1001'], 'POST chats/pin', form({ chat_type: 'invoice', chat_id: '1001' })],
    [['task', 'task-1', 0], 'POST chats/pin', form({ chat_type: 'task', chat_id: 'task-1', room_type: '0' })],
  ],
  getPinnedChats: [[[{ force: true }], 'GET chats/pinned']],
});
