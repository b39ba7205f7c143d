import { sameId } from '#core/lib/sameId.ts';
import { DONE_STATUS_VALUES } from '#core/lib/statuses.ts';
import { useChat } from '../../chatContext.ts';
import type { ShownMessage } from '../../chatRoom.ts';
import { speaksOfDueDate } from './dueDateNotice.ts';

/** Whether the viewer can answer what a message asks about the due date of their task. */
export function useAsksAboutDueDate(message: ShownMessage): boolean {
  const { taskData, onDueDateAction, viewerId } = useChat();
  if (!taskData || !onDueDateAction || !speaksOfDueDate(message)) return false;
  return sameId(taskData.owner, viewerId) && !DONE_STATUS_VALUES.includes(taskData.status);
}
