import { isUnanswered } from '#core/api/isUnanswered.ts';
import type { InboundMailMessage } from '#core/records/operator.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { getInboundMail, MOST_MAILS } from '#core/services/operator.ts';

/** Whether an operator can still say where a mail belongs. */
export const isOpen = ({ task_message_id, dismissed_at }: InboundMailMessage) => !task_message_id && !dismissed_at;

/** What the operator looks at. */
interface ShownList {
  readonly mails: readonly InboundMailMessage[];
  /** With those that were placed or dismissed. */
  readonly isAll: boolean;
}

/**
 * Asks the list in which the mail stood. Where one is missing that waited there, newer mails have pushed it out, unless
 * some that stood behind it are still there.
 */
async function isSettled(id: InboundMailMessage['id'], shown: ShownList): Promise<ServiceResult<{ isDone: boolean }>> {
  const now = await getInboundMail(shown.isAll, new AbortController().signal); // not an older answer
  if (!now.success) return now;
  const mail = now.messages.find((one) => one.id === id);
  if (mail || shown.isAll) return { success: true, isDone: mail !== undefined && !isOpen(mail) };
  const ids = shown.mails.map((one) => one.id);
  const behind = new Set(ids.slice(ids.indexOf(id) + 1));
  const isWhole = now.messages.length < MOST_MAILS;
  return { success: true, isDone: isWhole || now.messages.some((one) => behind.has(one.id)) };
}

/**
 * Places or dismisses a mail, unless a colleague has done so, or an earlier try whose answer was lost: a second message on
 * the task would look like a second mail.
 */
export async function settleMail(
  id: InboundMailMessage['id'],
  shown: ShownList,
  send: () => Promise<ServiceResult>,
): Promise<ServiceResult<{ wasDone: boolean }>> {
  const before = await isSettled(id, shown);
  if (!before.success) return before;
  if (before.isDone) return { success: true, wasDone: true };
  const answer = await send();
  if (answer.success) return { success: true, wasDone: false };
  const after = await isSettled(id, shown);
  if (!after.success || !after.isDone) return answer;
  return { success: true, wasDone: !isUnanswered(answer) }; // refused: somebody was faster
}
