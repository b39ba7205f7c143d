import * as readReceipts from '../readReceipts.ts';
import { form, query, sends } from './sends.ts';

export const requests = sends(readReceipts, {
  getReadReceipts: [
    [['direct', 3], 'GET chats/direct/3/receipts', query({ assigned_user_ids: '' })],
    [['task', 'task-1', [9, 10]], 'GET chats/task/task-1/receipts', query({ assigned_user_ids: '10,9' })],
  ],
  markMessageSeen: [[['task', 'task-1', 'm4'], 'POST chats/task/task-1/seen', form({ message_id: 'm4' })]],
});
