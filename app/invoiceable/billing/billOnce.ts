import { createOnce, type Unanswered } from '#core/api/createOnce.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { getInvoice, type InvoicedTimers } from '#core/services/invoices.ts';

/** What an invoice has got, which is what an earlier try had sent when that has worked after all. */
export interface Made {
  readonly billed: InvoicedTimers;
}

/** Puts time on an invoice once: without an answer, the invoice itself tells whether it is there. */
export function billOnce<Sent extends InvoicedTimers>(
  request: (sent: Sent) => Promise<ServiceResult<object>>,
  unanswered: Unanswered<Sent>,
) {
  return (wanted: Sent) => {
    const isAgain = unanswered.now() !== undefined;
    const send = async (sent: Sent): Promise<ServiceResult<Made>> => {
      const answer = await request(sent);
      if (answer.success) return { success: true, billed: sent };
      // This request may have worked, or a late one before it. Else it would be the invoice of somebody else.
      const found = isAgain || isUnanswered(answer) ? await findMade(sent) : undefined;
      return found?.success ? found : answer;
    };
    return createOnce(send, findMade, unanswered)(wanted);
  };
}

async function findMade(sent: InvoicedTimers): Promise<ServiceResult<Made> | undefined> {
  const invoice = await getInvoice(sent.invoice_id);
  if (!invoice.success) return isUnanswered(invoice) ? invoice : undefined;
  return holds(invoice.timers, sent) ? { success: true, billed: sent } : undefined;
}

/** Whether all of it is among an invoice's lines. A contract without time has a line of its own. */
function holds(lines: readonly InvoiceLine[], { timers, contract_groups }: InvoicedTimers): boolean {
  const ids = new Set(lines.map(({ id }) => id));
  const contracts = new Set(lines.map(({ contract_id }) => contract_id));
  return (
    timers.every((id) => ids.has(id)) &&
    contract_groups.every(({ contract_id, timer_ids }) =>
      timer_ids.length > 0 ? timer_ids.every((id) => ids.has(id)) : contracts.has(contract_id),
    )
  );
}
