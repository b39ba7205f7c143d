import { createOnce, type Unanswered } from '#core/api/createOnce.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { getInvoice, type InvoicedTimers } from '#core/services/invoices.ts';

/** What an invoice has got, which is what an earlier try had sent when that has worked after all. */
export interface Made {
  readonly billed: InvoicedTimers;
}

export interface Addition extends InvoicedTimers {
  /** What contracts cost on the invoice before, by their ids. Another month of a retainer comes on top. */
  readonly former?: Readonly<Record<string, number>>;
}

/** Puts time on an invoice once: without an answer, the invoice itself tells whether it is there. */
export function billOnce<Sent extends Addition>(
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

async function findMade(sent: Addition): Promise<ServiceResult<Made> | undefined> {
  const invoice = await getInvoice(sent.invoice_id);
  if (!invoice.success) return isUnanswered(invoice) ? invoice : undefined;
  return holds(invoice.timers, sent) ? { success: true, billed: sent } : undefined;
}

/** Whether all of it is among an invoice's lines. Of a contract without time only its price tells. */
function holds(lines: readonly InvoiceLine[], { timers, contract_groups, former = {} }: Addition): boolean {
  const ids = new Set(lines.map(({ id }) => id));
  const prices = pricesOn(lines);
  return (
    timers.every((id) => ids.has(id)) &&
    contract_groups.every(({ contract_id, timer_ids }) =>
      timer_ids.length > 0
        ? timer_ids.every((id) => ids.has(id))
        : (prices[contract_id] ?? 0) > (former[contract_id] ?? 0),
    )
  );
}

/** Dollars, by the contract's id. */
export const pricesOn = (lines: readonly InvoiceLine[]): Readonly<Record<string, number>> =>
  Object.fromEntries(lines.map(({ contract_id, contract_amount }) => [contract_id, contract_amount ?? 0]));
