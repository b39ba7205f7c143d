import { sameId } from '#core/lib/sameId.ts';
import { DONE_STATUS_VALUES } from '#core/lib/statuses.ts';
import { useChat } from '../chatContext.ts';
import type { ShownMessage } from '../chatRoom.ts';

const ABOUT_DUE_DATE = /past its due date|adjust the due date|the due date/i;

/** Whether the viewer can answer what a message asks about the due date of their task. */
export function useAsksAboutDueDate({ is_due_date, message }: Pick<ShownMessage, 'is_due_date' | 'message'>): boolean {
  const { taskData, onDueDateAction, viewerId } = useChat();
  if (!taskData || !onDueDateAction || !(is_due_date || ABOUT_DUE_DATE.test(message))) return false;
  return sameId(taskData.owner, viewerId) && !DONE_STATUS_VALUES.includes(taskData.status);
}
