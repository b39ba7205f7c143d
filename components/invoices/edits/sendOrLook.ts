import { isUnanswered } from '#core/api/isUnanswered.ts';
import type { ServiceResult } from '#core/records/result.ts';
import type { SteadyInvoice } from '../document/invoiceContext.ts';
import { type InvoiceContent, loadInvoice } from '../document/loadInvoice.ts';

/** Sends a change of an invoice. Where no answer comes, `find` looks for it in what the server has by then. */
export async function sendOrLook<Done extends object>(
  { source, mode }: Pick<SteadyInvoice, 'source' | 'mode'>,
  send: () => Promise<ServiceResult<Done>>,
  find: (now: InvoiceContent) => Done | undefined,
): Promise<ServiceResult<Done>> {
  const answer = await send();
  if (answer.success || !isUnanswered(answer)) return answer;
  const now = await loadInvoice(source, mode);
  const done = now.success ? find(now) : undefined;
  return done ? { ...done, success: true } : answer;
}
