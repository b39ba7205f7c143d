import type { ChatMessage, ChatMessageType } from '../records/chat.ts';

const ACTIVITY_TYPES: readonly (ChatMessageType | null | undefined)[] = [
  'system',
  'activity',
  'task_updated',
  'task_assigned',
  'project_updated',
  'invoice_updated',
];

/** What tells who speaks in a message. Quotes leave it out: only what people write is answered. */
export type Author = Partial<Pick<ChatMessage, 'is_system' | 'type' | 'company_user_id'>>;

/** Whether the program speaks in a message. Anybody can write words that read like its own. */
export function isFromProgram({ is_system = false, type, company_user_id }: Author): boolean {
  return is_system || ACTIVITY_TYPES.includes(type) || (company_user_id !== undefined && !company_user_id);
}
