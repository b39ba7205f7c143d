import { isUnanswered } from '#core/api/isUnanswered.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { deleteInvoice } from '#core/services/invoices.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import type { OpenInvoice } from '../document/invoiceContext.ts';
import { loadInvoice } from '../document/loadInvoice.ts';

/** Deletes an invoice. Where no answer comes, it looks whether it is gone. Resolves to a failure, else to nothing. */
export async function removeInvoice({ content, source, mode }: OpenInvoice): Promise<ServiceFailure | undefined> {
  const { id } = content.invoice;
  const answer = await inOwnTurn(`invoice ${id}`, () => deleteInvoice(id));
  if (answer.success || !isUnanswered(answer)) return answer.success ? undefined : answer;
  const now = await loadInvoice(source, mode);
  return now.success || isUnanswered(now) ? answer : undefined;
}
