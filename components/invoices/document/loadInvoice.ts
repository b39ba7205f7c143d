import type { Client } from '#core/records/client.ts';
import type { Invoice, InvoiceLine, InvoiceNumber } from '#core/records/invoice.ts';
import type { InvoiceAccount, InvoiceCommission } from '#core/records/invoiceReport.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { getInvoice, getTaskInvoice, type UnpaidInvoice } from '#core/services/invoices.ts';
import { invoiceEdits, lineEdits } from '../invoiceEdits.ts';

export type InvoiceMode = Invoice['display_mode'];

/** Owners open an invoice by its number, a client by the token of its link. */
export type InvoiceSource = { readonly number: InvoiceNumber } | { readonly token: string };

export interface InvoiceContent {
  /** What its lines stand for. */
  readonly mode: InvoiceMode;
  readonly invoice: Invoice;
  /** The company, as its invoices name it. */
  readonly account: InvoiceAccount;
  readonly client: Client;
  /** One for each timer; by task those of timers without one, and a line with `task_invoice` for each task. */
  readonly lines: readonly InvoiceLine[];
  /** What else the client owes. */
  readonly unpaid: readonly UnpaidInvoice[];
  /** Who earns a part of a contract's price, by the contract's id. */
  readonly commissions: Readonly<Record<string, InvoiceCommission>>;
}

/**
 * Everything that an invoice's document shows, with what has been changed since the request was sent. Without a `mode` it
 * is shown as its owners last had it.
 */
export async function loadInvoice(source: InvoiceSource, mode?: InvoiceMode): Promise<ServiceResult<InvoiceContent>> {
  const { signal } = new AbortController(); // without one it would share the answer to an older request
  const [withEdits, withLineEdits] = [invoiceEdits.beginLoad(), lineEdits.beginLoad()];
  const first = await ask(source, mode ?? 'timer', signal);
  const isByTask = !mode && first.success && 'number' in source && first.invoice.display_mode === 'task';
  const answer = isByTask ? await ask(source, 'task', signal) : first;
  if (!answer.success) return answer;
  const { invoice, lines } = answer;
  return {
    ...answer,
    invoice: withEdits(invoice.id, invoice),
    ...withLineEdits(invoice.id, { lines }),
  };
}

async function ask(
  source: InvoiceSource,
  mode: InvoiceMode,
  signal: AbortSignal,
): Promise<ServiceResult<InvoiceContent>> {
  if ('number' in source && mode === 'task') {
    const answer = await getTaskInvoice(source.number, signal);
    if (!answer.success) return answer;
    const { billable_task_timers, not_billable_task_timers, timers, invoice, account, client } = answer;
    const lines = [...billable_task_timers, ...not_billable_task_timers, ...timers];
    return { success: true, mode, invoice, account, client, lines, unpaid: [], commissions: {} };
  }
  const answer = await ('number' in source
    ? getInvoice(source.number, false, signal)
    : getInvoice(source.token, true, signal));
  if (!answer.success) return answer;
  const { timers, unpaid_invoices, contract_invoices, invoice, account, client } = answer;
  return {
    success: true,
    mode: 'timer',
    invoice,
    account,
    client,
    lines: timers,
    unpaid: unpaid_invoices ?? [],
    commissions: contract_invoices ?? {},
  };
}
