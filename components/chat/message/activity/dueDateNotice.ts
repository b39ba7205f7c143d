import type { ChatMessage } from '#core/records/chat.ts';

type Fields = Pick<ChatMessage, 'is_due_date' | 'message'>;

const ABOUT_DUE_DATE = /past its due date|adjust the due date|the due date/i;

export const speaksOfDueDate = ({ is_due_date, message }: Fields) => is_due_date || ABOUT_DUE_DATE.test(message);

/** Whether the server reminds of a task's due date. Lines that tell of a change may speak of it, too. */
export const isDueDateNotice = (message: Fields & Pick<ChatMessage, 'type'>) =>
  message.is_due_date || (message.type === 'system' && speaksOfDueDate(message));
