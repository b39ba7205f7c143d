import type { SupportTicket } from '#core/records/supportTicket.ts';
import { MY_USER_ID } from './person.ts';

/** One of the signed-in person's, that nobody works on yet. */
export function sampleSupportTicket(fields: Partial<SupportTicket> = {}): SupportTicket {
  return {
    id: 't1',
    subject: 'The map stays empty',
    detail: '',
    status: 'open',
    priority: 'new',
    unread_message_count: 0,
    company_users: [],
    files: [],
    owner: MY_USER_ID,
    ...fields,
  };
}
