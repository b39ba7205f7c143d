import { type Id, sameId } from '#core/lib/sameId.ts';
import { readDay } from '#core/lib/time.ts';
import type { ChatTask } from '../chatContext.ts';
import type { ShownMessage } from '../chatRoom.ts';
import { isDueDateNotice } from '../message/activity/dueDateNotice.ts';
import { timeOf } from '../message/timeOf.ts';

/** A room without the notices of its task's due date. Of these the newest stands at the end while the task is overdue. */
export function withoutNotices(
  messages: readonly ShownMessage[],
  dueDate: ChatTask['due_date'] | undefined,
  today: string,
): { readonly messages: readonly ShownMessage[]; readonly notice: ShownMessage | undefined } {
  const notices = messages.filter(isDueDateNotice);
  if (notices.length === 0) return { messages, notice: undefined };
  const isOverdue = dueDate != null && readDay(dueDate)?.isBefore(today);
  return {
    messages: messages.filter((message) => !isDueDateNotice(message)),
    notice: isOverdue ? notices.reduce((one, other) => (timeOf(other) >= timeOf(one) ? other : one)) : undefined,
  };
}

/** The index of the first message after those that the person has read, -1 when others have written none since. */
export function firstNewMessage(messages: readonly ShownMessage[], readUpTo: number, viewerId: Id | undefined): number {
  const start = messages.findIndex((message) => timeOf(message) > readUpTo);
  const isFromOther = ({ is_bot, company_user_id }: ShownMessage) =>
    is_bot || (company_user_id !== null && !sameId(company_user_id, viewerId));
  return start >= 0 && messages.slice(start).some(isFromOther) ? start : -1;
}
