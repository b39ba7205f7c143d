import type { ChatMessage, ChatMessageType } from '#core/records/chat.ts';

type KindFields = Pick<ChatMessage, 'is_system' | 'type' | 'company_user_id' | 'message' | 'deleted_at' | 'is_deleted'>;

const ACTIVITY_TYPES: readonly (ChatMessageType | null)[] = [
  'system',
  'activity',
  'task_updated',
  'task_assigned',
  'project_updated',
  'invoice_updated',
];

/** How servers word a change in messages that carry no type. */
const ACTIVITY = new RegExp(
  [
    'was (?:added to|removed from) the (?:project|task|invoice)',
    '(?:joined|left) the (?:project|task|conversation)',
    'created the (?:project|task)',
    'updated the (?:project|task|status)',
    'completed the task',
    '(?:closed|reopened) the (?:project|task)',
  ].join('|'),
  'i',
);

/** Whether a message tells of a change, was written by somebody, or is gone. */
export function kindOfMessage(message: KindFields): 'activity' | 'deleted' | 'written' {
  const { is_system, type, company_user_id, message: text, deleted_at, is_deleted } = message;
  if (is_system || ACTIVITY_TYPES.includes(type) || !company_user_id || ACTIVITY.test(text)) return 'activity';
  return deleted_at || is_deleted ? 'deleted' : 'written';
}
