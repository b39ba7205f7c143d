import { isFromProgram } from '#core/lib/isFromProgram.ts';
import type { ChatMessage } from '#core/records/chat.ts';

type KindFields = Parameters<typeof isFromProgram>[0] & Pick<ChatMessage, 'message' | 'deleted_at' | 'is_deleted'>;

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
  if (isFromProgram(message) || ACTIVITY.test(message.message)) return 'activity';
  return message.deleted_at || message.is_deleted ? 'deleted' : 'written';
}
