import type { Notification } from '#core/records/chat.ts';

/** A change that a colleague made to a task; it has been seen. */
export function sampleNotification(fields: Partial<Notification> = {}): Notification {
  return {
    id: 'm1',
    task_id: 'a1',
    company_user_id: 1002,
    created_at: '2026-01-05 09:00:00',
    is_support: 0,
    message: 'Closed the task',
    type: 'task_updated',
    task_title: 'Fix the map',
    unread: false,
    timestamp: Date.UTC(2026, 0, 5, 9),
    ...fields,
  };
}
