import * as operator from '../operator.ts';
import { json, query, sends } from './sends.ts';

export const requests = sends(operator, {
  getPlatformAiUsage: [
    [[], 'GET superadmin/ai-usage', query({ days: '30' })],
    [[7], 'GET superadmin/ai-usage', query({ days: '7' })],
  ],
  getPlatformStorageUsage: [[[], 'GET superadmin/storage-usage']],
  getInboundMail: [
    [[], 'GET superadmin/inbound-mail', query({ all: '0', limit: '100' })],
    [[true], 'GET superadmin/inbound-mail', query({ all: '1', limit: '100' })],
  ],
  placeInboundMail: [[[4, 'task 1'], 'POST superadmin/inbound-mail/4/place', json({ task_id: 'task 1' })]],
  dismissInboundMail: [[[4], 'POST superadmin/inbound-mail/4/dismiss', json({})]],
  pollInboundMail: [[[], 'POST superadmin/inbound-mail/poll', json({})]],
  getNotificationEventLogs: [
    [[{ page: 1 }], 'GET notification-event-logs', query({ page: '1' })],
    [
      [{ page: 2, event_type: 'TASK & MORE' }],
      'GET notification-event-logs',
      query({ page: '2', event_type: 'TASK & MORE' }),
    ],
  ],
  searchUsers: [[['ann@'], 'GET superadmin/users', query({ search: 'ann@' })]],
});
