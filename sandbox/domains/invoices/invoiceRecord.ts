/*
 * Turns a stored invoice into the form that answers carry, joining in its client, projects, pay,
 * costs, payments and number of comments from the other records. The smaller functions also serve
 * the list, the payments and the profits, so they take just the records they need. The project and
 * cost lookups are built on demand for a single invoice; a caller with many passes in its own to
 * avoid repeating that work per row.
 */
import { readDay } from '#core/lib/time.ts';
import type { Invoice, InvoiceClient } from '#core/records/invoice.ts';
import type { Call } from '../../call.ts';
import type { Records } from '../../records.ts';
import { rechargedCosts } from '../money/rechargedCosts.ts';
import { payFor } from '../pay/payFor.ts';
import type { TimerRow } from '../time/timerRecords.ts';
import { invoiceProjects } from './invoiceProjects.ts';
import type { InvoiceRow } from './invoiceRecords.ts';

type Reader = Pick<Call, 'records' | 'me'>;

/** The company's invoices, which only its owners see. */
export function companyInvoices({ records, me }: Reader): InvoiceRow[] {
  // Compares with the company that the user is in now, so switching companies changes the result.
  return records.invoices.filter((row) => row.from_company_id === me.company_id);
}

/** An invoice as answers carry it. */
export function invoiceRecord(
  row: InvoiceRow,
  { records }: Pick<Call, 'records'>,
  projectsOf = invoiceProjects(records),
  costOf = rechargedCosts(records),
): Invoice {
  // These three stay out of the answer. The share token matters most, as it opens the invoice to
  // whoever holds it. A private field added to the row has to be named here too, since everything
  // else is passed on.
  const { share_token: _token, client_id: _client, former_lines: _lines, ...invoice } = row;
  const timers = records.timers.filter((timer) => timer.invoice_id === row.invoice_id);
  // May be null, and then to_client is null as well. Each payment below carries this same client.
  const client = clientOf(row, records);
  return {
    ...invoice,
    ...writtenDates(row),
    client,
    to_client: client && { id: client.id, name: client.name },
    projects: projectsOf(row).map(({ name }) => ({ name })),
    user_payable: payableOf(row, timers, records),
    expense_cost: costOf(row),
    payments: records.invoicePayments
      .filter((payment) => payment.invoice_id === row.invoice_id)
      .map((payment) => ({ ...payment, client })),
    comments_count: records.messages.filter(
      ({ chat_type, chat_id, deleted_at }) =>
        chat_type === 'invoice' && chat_id === String(row.invoice_id) && !deleted_at,
    ).length,
  };
}

/** What an invoice's tracked time costs in pay. */
export function payableOf(row: InvoiceRow, timers: readonly TimerRow[], records: Records): number | null {
  // What was billed again belongs to another invoice by now; the lines that are left still say what it cost.
  return row.former_lines ? null : payFor(timers, records);
}

/** Who gets the invoice. */
export function clientOf(
  { to_client_id }: { readonly to_client_id: string | null },
  { clients }: Pick<Records, 'clients'>,
): InvoiceClient | null {
  const client = clients.find(({ id }) => id === to_client_id);
  if (!client) return null;
  // Copies named fields only, so the rest of the client's record doesn't reach the answer.
  const { id, name, color, client_company_id, billable_client_id } = client;
  return { id, name, color, client_company_id, billable_client_id };
}

/** An invoice's days as "Nov 02 2026". */
export function writtenDates({ date, start_date, end_date }: InvoiceRow) {
  // A missing day stays null. The invoice's own date is always set, which is why the first result
  // below is taken as present.
  const written = (day: string | null) => readDay(day)?.format('MMM DD YYYY') ?? null;
  return {
    date_formatted: written(date)!,
    start_date_formatted: written(start_date),
    end_date_formatted: written(end_date),
  };
}
