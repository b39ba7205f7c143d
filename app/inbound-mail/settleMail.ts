import { isUnanswered } from '#core/api/isUnanswered.ts';
import type { InboundMailMessage } from '#core/records/operator.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { getInboundMail, MOST_MAILS } from '#core/services/operator.ts';

/** Whether an operator can still say where a mail belongs. */
export const isOpen = ({ task_message_id, dismissed_at }: InboundMailMessage) => !task_message_id && !dismissed_at;

/** Asks the list in which the mail stood. One that newer mails have pushed out of it counts as open. */
async function isSettled(id: InboundMailMessage['id'], isAll: boolean): Promise<ServiceResult<{ isDone: boolean }>> {
  const now = await getInboundMail(isAll, new AbortController().signal); // not an older answer
  if (!now.success) return now;
  const mail = now.messages.find((one) => one.id === id);
  return { success: true, isDone: mail ? !isOpen(mail) : !isAll && now.messages.length < MOST_MAILS };
}

/**
 * Places or dismisses a mail, unless a colleague has done so, or an earlier try whose answer was lost: a second message on
 * the task would look like a second mail.
 */
export async function settleMail(
  id: InboundMailMessage['id'],
  isAll: boolean,
  send: () => Promise<ServiceResult>,
): Promise<ServiceResult<{ wasDone: boolean }>> {
  const before = await isSettled(id, isAll);
  if (!before.success) return before;
  if (before.isDone) return { success: true, wasDone: true };
  const answer = await send();
  if (!answer.success) {
    const now = isUnanswered(answer) && (await isSettled(id, isAll));
    if (!now || !now.success || !now.isDone) return answer;
  }
  return { success: true, wasDone: false };
}
