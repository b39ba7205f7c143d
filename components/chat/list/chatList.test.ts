/*
 * Checks how an entry is turned into the key of its chat room, and how a direct chat becomes an
 * entry of the list.
 */
import { expect, test } from 'vitest';
import type { DirectChat } from '#core/records/chat.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { chatRoomKey } from './chatRoomKey.ts';
import { directChatToListItem } from './directChatToListItem.ts';

// Without a room, a task falls into that of the own company, 101. Room 1 of an invoice becomes 0,
// and a group counts as "direct".
test.each<[Partial<ChatEntry>, chatType: string, chatId: string]>([
  [{}, 'task', '5-101'],
  [{ task_id: 'a7', _room_type: 201 }, 'task', 'a7-201'],
  [{ chat_type: 'project', project_id: 'b1', _room_type: 0 }, 'project', 'b1-0'],
  [{ chat_type: 'invoice', _room_type: 1 }, 'invoice', '5-0'],
  [{ chat_type: 'timer', timer_id: 6 }, 'timer', '6-0'],
  [{ chat_type: 'group' }, 'direct', '5-0'],
])('%j is in the room %s %s', (entry, chatType, chatId) => {
  expect(chatRoomKey({ id: 5, ...entry }, 101)).toEqual({ chatType, chatId });
});

test('a direct chat is listed with the others in it, by their ids', () => {
  const member = (company_user_id: number, name: string, alias = '') => ({
    company_user_id,
    company_user: { resolved_name: '', name: alias, color: null, user: { name, image_url: null } },
  });
  // The members are out of order on purpose. Sorted by id and without 1001, the person themselves,
  // they give 1002 Priya, 1003 without any name, and 1004, whose alias is used. With no last
  // message, `updated_at` gives the time.
  const chat: DirectChat = {
    id: 3,
    type: 'group',
    name: null,
    display_name: 'Priya, Theo',
    active_members: [member(1004, '', 'Theo'), member(1001, 'Mara'), member(1002, 'Priya'), member(1003, '')],
    last_message: null,
    created_at: '2026-05-01 08:00:00',
    updated_at: '2026-05-02 08:00:00',
    unread_count: 2,
  };
  expect(directChatToListItem(chat, 1001)).toMatchObject({
    id: 3,
    chat_type: 'group',
    title: null,
    participants: [{ name: 'Priya' }, { name: 'Unknown' }, { name: 'Theo', color: expect.stringMatching(/^#/) }],
    last_task_message_created_at: '2026-05-02 08:00:00',
    num_unread_messages: 2,
  });
});
