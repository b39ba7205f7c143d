import type { NotificationEvent } from '#core/records/operator.ts';

/** A comment that reached one of two people. */
export const sampleNotificationEvent = (fields?: Partial<NotificationEvent>): NotificationEvent => ({
  id: 1,
  created_at: '2026-11-10 09:08:00',
  event_type: 'TASK_MESSAGE',
  title: 'Trail finder',
  triggered_by_name: 'Priya Nair',
  users_list: [1, 4],
  users_to_notify: [1],
  payload: {},
  ...fields,
});
