import type { CompanyUser } from './person.ts';
import { list, needed, neededNumber, record } from './record.ts';
import { type TaskFile, taskFile, type TaskPriority } from './task.ts';

/** A task of the support project, as the person who wrote it sees it. */
export interface SupportTicket {
  readonly id: string;
  readonly subject: string;
  /** HTML. */
  readonly detail: string;
  readonly status: string;
  readonly priority: Extract<TaskPriority, 'new' | 'high' | 'urgent' | 'low'>;
  readonly unread_message_count: number;
  /** Who works on it. */
  readonly company_users: readonly Pick<CompanyUser, 'id' | 'user_id' | 'name'>[];
  readonly files: readonly TaskFile[];
  /** User id of whoever wrote it. */
  readonly owner: number | null;
}

export const supportTicket = record<SupportTicket>({
  id: needed,
  subject: '',
  detail: '',
  status: '',
  priority: 'new',
  unread_message_count: 0,
  company_users: list(record<SupportTicket['company_users'][number]>({ id: neededNumber, user_id: 0, name: '' })),
  files: list(taskFile),
});
