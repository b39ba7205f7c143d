import * as directChats from '../directChats.ts';
import { form, json, query, sends } from './sends.ts';
import { attachment } from './specimens.ts';

const picture = { file_path: 'a/b.png', file_type: 'image/png', name: 'b.png' };

export const requests = sends(directChats, {
  getDirectChats: [
    [[], 'GET direct-chats', query({ page: '1', unread_only: 'false' })],
    [[2, true], 'GET direct-chats', query({ page: '2', unread_only: 'true' })],
  ],
  createDirectChat: [
    [[[13]], 'POST direct-chats', form({ type: 'direct', 'member_ids[]': ['13'] })],
    [
      [[13, 14], 'group', 'Bolts & nuts'],
      'POST direct-chats',
      form({ type: 'group', name: 'Bolts & nuts', 'member_ids[]': ['13', '14'] }),
    ],
  ],
  getDirectChatUsers: [[[], 'GET direct-chats/users']],
  getDirectChatDetails: [[[7], 'GET direct-chats/7']],
  getDirectChatMessages: [
    [[7], 'GET direct-chats/7/messages', query({ page: '1' })],
    [[7, 2], 'GET direct-chats/7/messages', query({ page: '2' })],
  ],
  sendDirectChatMessage: [
    [[7, 'Yes & no'], 'POST direct-chats/7/messages', json({ message: 'Yes & no' })],
    [
      [7, 'Yes', [attachment], 'message-4'],
      'POST direct-chats/7/messages',
      json({ message: 'Yes', attachments: [attachment], reply_to_id: 'message-4' }),
    ],
    [
      [7, '', [attachment], null, { ...picture, thumbnail: 'a/b-small.png' }],
      'POST direct-chats/7/messages',
      json({
        message: '',
        attachments: [{ url: 'a/b.png', thumbnail: 'a/b-small.png', type: 'image/png', name: 'b.png' }, attachment],
        file_path: 'a/b.png',
        thumbnail: 'a/b-small.png',
        is_file: true,
        file_type: 'image/png',
      }),
    ],
    [
      [7, '', [], null, picture],
      'POST direct-chats/7/messages',
      json({
        message: '',
        attachments: [{ url: 'a/b.png', thumbnail: 'a/b.png', type: 'image/png', name: 'b.png' }],
        file_path: 'a/b.png',
        is_file: true,
        file_type: 'image/png',
      }),
    ],
  ],
  markDirectChatAsRead: [[[7], 'POST direct-chats/7/read']],
  addMembersToChat: [
    [[7, [13, 14]], 'POST direct-chats/7/members', form({ 'member_ids[]': ['13', '14'], with_history: 'true' })],
    [
      [7, [13], false, 'Bolts & nuts'],
      'POST direct-chats/7/members',
      form({ 'member_ids[]': ['13'], with_history: 'false', name: 'Bolts & nuts' }),
    ],
  ],
  toggleMessageReaction: [
    [[7, 'message-4', '👍🏽'], 'POST direct-chats/7/messages/message-4/reactions', form({ emoji: '👍🏽' })],
  ],
  updateDirectChatMessage: [
    [[7, 'message-4', 'Yes & no'], 'PATCH direct-chats/7/messages/message-4', form({ message: 'Yes & no' })],
  ],
  deleteDirectChatMessage: [[[7, 'message-4'], 'DELETE direct-chats/7/messages/message-4']],
});
