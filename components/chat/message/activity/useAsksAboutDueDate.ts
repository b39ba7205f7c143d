import { sameId } from '#core/lib/sameId.ts';
import { isDoneStatus } from '#core/lib/statuses.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useChat } from '../../chatContext.ts';
import type { ShownMessage } from '../../chatRoom.ts';
import { speaksOfDueDate } from './dueDateNotice.ts';

/** Whether the viewer can answer what a message asks about the due date of their task. */
export function useAsksAboutDueDate(message: ShownMessage): boolean {
  const { taskData, onDueDateAction, viewerId } = useChat();
  const isDone = useSelect('statusLists', (rows) => isDoneStatus(taskData?.status, rows));
  if (!taskData || !onDueDateAction || !speaksOfDueDate(message)) return false;
  return sameId(taskData.owner, viewerId) && !isDone;
}
