/*
 * Carries out the answer to a due date notice. The returned callback sends the chosen action to
 * the server and waits. Only after a success does it report the new date, take the notices out of
 * the chat and add the server's line; a failure shows a toast and leaves date and messages as they
 * were.
 */
import { useCallback } from 'react';
import { present } from '#core/lib/clock.ts';
import { type ChatMessage, chatMessage } from '#core/records/chat.ts';
import type { Task } from '#core/records/task.ts';
import { setTaskSystemStatus } from '#core/services/tasks.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import type { DueDateAction } from '../../chatContext.ts';
import { isDueDateNotice } from './dueDateNotice.ts';

const SYSTEM_STATUS = { change: 'due-date-picker', remove: 'due-date-remove', later: 'due-date-later' } as const;

/** What changes the messages on show. */
interface MessageChanges {
  readonly add: (message: ChatMessage) => void;
  readonly takeAway: (isGone: (message: ChatMessage) => boolean) => void;
}

/**
 * What the notice of a passed due date offers. The answer is told by a line in the chat, in place of the notice. Resolves
 * to the answer, to nothing after a failure.
 */
export function useDueDateActions(
  taskId: Task['id'],
  dueDate: string | null,
  onChange: (dueDate: string | null) => void,
  { add, takeAway }: MessageChanges,
) {
  const me = useSelect('userData', (userData) => userData?.companyUser.id);
  return useCallback(
    async (...[action, date]: Parameters<DueDateAction>) => {
      // An action that comes without a date of its own sends the current due date along.
      const answer = await setTaskSystemStatus({
        id: taskId,
        due_date: date ?? dueDate,
        systemStatus: SYSTEM_STATUS[action],
      });
      if (!answer.success) {
        toastFailure(answer, 'Failed to update task.');
        return undefined;
      }
      // Removal reports null, whatever date the answer holds. A change reports the date that was
      // picked; otherwise the server's date counts, and without one `onChange` isn't called.
      if (action === 'remove') onChange(null);
      else if (action === 'change' && date) onChange(date);
      else if (answer.due_date) onChange(answer.due_date);

      // The line added below has the type 'task_updated', not 'system', so words like "the due
      // date" in it don't make it a notice.
      takeAway(isDueDateNotice);
      if (answer.message) {
        const line: Partial<ChatMessage> = {
          id: `temp-${present()}`,
          message: answer.message,
          type: 'task_updated',
          company_user_id: me ?? null,
          created_at: new Date(present()).toISOString(),
          timestamp: present(),
        };
        add(chatMessage.read(line, () => {}, '')!);
      }
      toastSuccess('Task updated successfully.');
      return answer;
    },
    [taskId, dueDate, onChange, add, takeAway, me],
  );
}
