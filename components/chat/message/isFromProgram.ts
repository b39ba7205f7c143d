import type { ChatMessage, ChatMessageType } from '#core/records/chat.ts';

const ACTIVITY_TYPES: readonly (ChatMessageType | null)[] = [
  'system',
  'activity',
  'task_updated',
  'task_assigned',
  'project_updated',
  'invoice_updated',
];

/** Whether the program speaks in a message. Anybody can write words that read like its own. */
export function isFromProgram({
  is_system,
  type,
  company_user_id,
}: Pick<ChatMessage, 'is_system' | 'type' | 'company_user_id'>): boolean {
  return is_system || ACTIVITY_TYPES.includes(type) || !company_user_id;
}
