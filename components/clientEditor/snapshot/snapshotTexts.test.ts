import { expect, test } from 'vitest';
import type { ClientSnapshot } from '#core/records/client.ts';
import { snapshotTexts } from './snapshotTexts.ts';

const NOTHING: ClientSnapshot = {
  active_tasks: 0,
  overdue_tasks: 0,
  past_due_amount: 0,
  past_due_count: 0,
  past_due_oldest_days: null,
  unpaid_amount: 0,
  unpaid_count: 0,
  last_activity_at: null,
  days_since_activity: 0,
};
const at = '2026-11-12 09:00:00';

test.each<[Partial<ClientSnapshot>, string, string, string]>([
  [{}, 'None past due', 'All settled', 'No activity yet'],
  [
    { past_due_count: 1, past_due_oldest_days: 12, unpaid_count: 1, last_activity_at: at },
    '1 invoice, oldest 12d',
    '1 unpaid invoice',
    'Today',
  ],
  [
    { past_due_count: 2, past_due_oldest_days: 0, unpaid_count: 3, last_activity_at: at, days_since_activity: 1 },
    '2 invoices',
    '3 unpaid invoices',
    'Yesterday',
  ],
  [{ last_activity_at: at, days_since_activity: 9 }, 'None past due', 'All settled', '9 days ago'],
])('%j', (fields, pastDue, unpaid, lastActivity) => {
  expect(snapshotTexts({ ...NOTHING, ...fields })).toEqual({ pastDue, unpaid, lastActivity });
});
