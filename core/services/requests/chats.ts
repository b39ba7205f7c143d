import * as chats from '../chats.ts';
import { form, json, query, sends } from './sends.ts';

export const requests = sends(chats, {
  getChats: [
    [[], 'GET new-chats/filter', query({ page: '1' })],
    [[12, 2], 'GET new-chats/filter/12', query({ page: '2' })],
  ],
  getOnlyChats: [
    [[], 'GET new-chats/tasks', query({ page_number: '1', show_only_unread: 'false', unread_mode: 'human' })],
    [
      [2, true, 'project-1', 'open', 30, 100, 'any'],
      'GET new-chats/tasks',
      query({
        page_number: '2',
        show_only_unread: 'true',
        status: 'open',
        project_id: 'project-1',
        recent_days: '30',
        page_size: '100',
        unread_mode: 'any',
      }),
    ],
  ],
  getChatsByType: [
    [[], 'GET new-chats/tasks', query({ page_number: '1', show_only_unread: 'false' })],
    [
      ['projects', 2, true, { status: 'open' }],
      'GET new-chats/projects',
      query({ page_number: '2', show_only_unread: 'true', status: 'open' }),
    ],
  ],
  getProjectChats: [
    [[], 'GET new-chats/projects', query({ page_number: '1', show_only_unread: 'false' })],
    [
      [2, true, 'closed'],
      'GET new-chats/projects',
      query({ page_number: '2', show_only_unread: 'true', status: 'closed' }),
    ],
  ],
  getInvoiceChats: [
    [[], 'GET new-chats/invoices', query({ page_number: '1', show_only_unread: 'false' })],
    [
      [2, true, 'sent'],
      'GET new-chats/invoices',
      query({ page_number: '2', show_only_unread: 'true', status: 'sent' }),
    ],
  ],
  getTimerChats: [
    [[], 'GET new-chats/timers', query({ page_number: '1', show_only_unread: 'false' })],
    [[true], 'GET new-chats/timers', query({ page_number: '1', show_only_unread: 'true' })],
  ],
  searchChats: [
    [['yes & no'], 'GET new-chats/search', query({ query: 'yes & no', page_number: '1', per_page: '20' })],
    [['yes', 2, 10], 'GET new-chats/search', query({ query: 'yes', page_number: '2', per_page: '10' })],
  ],
  updateTaskMessage: [
    [[{ id: 'message-4', message: 'Yes & no' }], 'PATCH message/message-4', form({ message: 'Yes & no' })],
  ],
  translateText: [
    [
      [{ text: 'Yes & no', target_lang: 'Spanish' }],
      'POST translate',
      json({ text: 'Yes & no', target_lang: 'Spanish' }),
    ],
  ],
});
