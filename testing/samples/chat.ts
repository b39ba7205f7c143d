import { type ChatMessage, chatMessage, type Notification } from '#core/records/chat.ts';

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

/** A message that a colleague wrote a minute after the one with the number before it. */
export function sampleMessage(number: number, fields: Partial<ChatMessage> = {}): ChatMessage {
  const timestamp = Date.UTC(2026, 0, 5, 9, number);
  return chatMessage.read(
    {
      id: `m${number}`,
      message: `Message ${number}`,
      company_user_id: 1002,
      type: null,
      reply_to_id: null,
      deleted_at: null,
      edited_at: null,
      file_path: null,
      thumbnail: null,
      timestamp,
      created_at: new Date(timestamp).toISOString().slice(0, 19).replace('T', ' '),
      ...fields,
    },
    () => {},
    '',
  )!;
}
