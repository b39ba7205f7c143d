import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import type { Amount } from '../records/amount.ts';
import { type Client, client } from '../records/client.ts';
import type { Contract } from '../records/contract.ts';
import {
  type Invoice,
  invoice,
  invoiceLine,
  type InvoiceNumber,
  type InvoiceRowId,
  type InvoiceStatus,
} from '../records/invoice.ts';
import {
  type ClientInvoices,
  clientInvoices,
  invoiceAccount,
  invoiceCommission,
  invoiceGraph,
  type YearTotal,
  yearTotal,
} from '../records/invoiceReport.ts';
import type { Project } from '../records/project.ts';
import { amount, answer, byKey, list, maybe, needed, neededNumber, record } from '../records/record.ts';
import type { SortDirection } from '../records/sortDirection.ts';
import type { Timer } from '../records/timer.ts';

export type InvoiceSort =
  | 'status'
  | 'invoice_id'
  | 'start_date'
  | 'end_date'
  | 'recipient'
  | 'profit'
  | 'total'
  | 'created_at';

/** Another invoice of the same client that is not paid yet. */
export type UnpaidInvoice = Pick<Invoice, 'invoice_id' | 'total' | 'start_date' | 'end_date' | 'status' | 'note'>;

const years = list(record<{ readonly year: number }>({ year: neededNumber }));

/** How something goes onto an invoice. */
export interface AdditionTerms {
  /** Raises an agreed total by what is added; else it stays as it is. */
  readonly raise_total?: boolean;
}

/** What goes onto an invoice. */
export interface InvoicedTimers extends AdditionTerms {
  readonly invoice_id: InvoiceNumber;
  readonly timers: readonly Timer['id'][];
  /** Contracts billed with their own amount, whatever time their timers took. */
  readonly contract_groups: readonly {
    readonly contract_id: Contract['id'];
    readonly timer_ids: readonly Timer['id'][];
  }[];
  /** Days of the period, open when there is none. */
  readonly start: string | null;
  readonly end: string | null;
}

export interface NewInvoice extends InvoicedTimers {
  readonly client: Client['id'];
}

export type InvoiceChanges = Pick<Invoice, 'id'> &
  Partial<
    Pick<
      Invoice,
      | 'status'
      | 'date'
      | 'start_date'
      | 'end_date'
      | 'total'
      | 'total_locked'
      | 'service_fee_percent'
      | 'service_fee_flat'
      | 'service_fee_amount'
    >
  >;

interface InvoicePage {
  readonly invoices: readonly Invoice[];
  readonly totalInvoices: number;
  readonly invoice_years: readonly { readonly year: number }[];
  readonly open_invoice_count: readonly YearTotal[];
  readonly sent_invoice_count: readonly YearTotal[];
  readonly paid_invoice_count: readonly YearTotal[];
  readonly voided_invoice_count: readonly YearTotal[];
}

// The invoices are there, whatever the answer lacks of the years.
const invoicePage = answer<InvoicePage>({
  invoices: list(invoice),
  totalInvoices: 0,
  invoice_years: maybe(years),
  open_invoice_count: maybe(list(yearTotal)),
  sent_invoice_count: maybe(list(yearTotal)),
  paid_invoice_count: maybe(list(yearTotal)),
  voided_invoice_count: maybe(list(yearTotal)),
});

/** One page of the invoices, with the counts of every year. An empty filter lets all pass. */
export function listInvoices(
  /** "all", or a year. */
  tab: string,
  /** 1 to 12, or 0 for all. */
  month: number,
  /** The client's `client_company_id`; its id when it has none. */
  client: number | string,
  statuses: readonly InvoiceStatus[],
  /** From 0. */
  page: number,
  pageSize: number,
  sort: InvoiceSort = 'created_at',
  order: SortDirection = 'desc',
  search = '',
  amount: Amount = '',
  /** At least or at most the amount; empty for just that. */
  compare: 'greater' | 'less' | '' = 'greater',
  signal?: AbortSignal,
  project?: Project['id'],
) {
  return api
    .expecting(invoicePage)
    .get(
      'invoices',
      { tab, month, client, status: statuses, page, pageSize, sort, order, search, amount, compare, project },
      signal,
    );
}

interface InvoiceSummary {
  readonly invoice_years: readonly { readonly year: number }[];
  readonly summary: readonly ClientInvoices[];
}

const invoiceSummary = answer<InvoiceSummary>({ invoice_years: maybe(years), summary: list(clientInvoices) });

/** What each client was billed, by year and status. */
export function getInvoiceSummary(
  page = 0,
  pageSize = 10,
  sort = 'created_at',
  sortOrder: SortDirection = 'desc',
  search = '',
  client = '',
  signal?: AbortSignal,
) {
  return api
    .expecting(invoiceSummary)
    .get('invoice_summary', { page, pageSize, sort, sortOrder, search, client }, signal);
}

export function getInvoiceGraphData(
  period: { readonly startDate: string; readonly endDate: string },
  signal?: AbortSignal,
) {
  return api.expecting({ data: invoiceGraph }).get('invoice_graph_data', period, signal);
}

/** An invoice with its lines, by its number, or by the token of its public link when it is shared. */
export function getInvoice<Shared extends boolean = false>(
  key: Shared extends true ? string : InvoiceNumber,
  isShared?: Shared,
  signal?: AbortSignal,
) {
  return api
    .expecting({
      invoice,
      account: invoiceAccount,
      client,
      timers: list(invoiceLine),
      unpaid_invoices: maybe(list(record<UnpaidInvoice>({ invoice_id: needed, total: amount, status: needed }))),
      /** By contract id. */
      contract_invoices: maybe(byKey(invoiceCommission)),
    })
    .get(isShared ? apiPath`temporary_invoice/${key}` : apiPath`invoice/${key}`, { type: 'json' }, signal);
}

/** An invoice with one line for each task; timers without a task keep their own. */
export function getTaskInvoice(number: InvoiceNumber, signal?: AbortSignal) {
  return api
    .expecting({
      invoice,
      account: invoiceAccount,
      client,
      timers: list(invoiceLine),
      billable_task_timers: list(invoiceLine),
      not_billable_task_timers: list(invoiceLine),
    })
    .get(apiPath`task_invoice/${number}`, { type: 'json' }, signal);
}

const numbered = answer<{ readonly invoice_id: InvoiceNumber }>({ invoice_id: needed });

/** Tells whether a public link still holds. */
export function getInvoiceByToken(token: string) {
  return api.expecting(numbered).get(apiPath`invoice_token/${token}`, { type: 'json' });
}

export function createInvoice(invoice: NewInvoice) {
  return api.post('invoice/create', invoice, jsonBody);
}

/** The next free number. */
export function getNextInvoiceId() {
  return api.expecting(numbered).post('get_invoice_id');
}

export function addTimersToInvoice(added: InvoicedTimers) {
  return api.post(apiPath`invoice/add-timers/${added.invoice_id}`, added, jsonBody);
}

export function updateInvoice(changes: InvoiceChanges) {
  return api.expecting({ invoices: invoice }).put(apiPath`invoices/${changes.id}`, changes, jsonBody);
}

export function setInvoiceNote(id: InvoiceRowId, note: string) {
  return api.patch(apiPath`invoices/${id}`, { attribute: 'note', value: note }, jsonBody);
}

/** Keeps how the invoice is shown. */
export function saveInvoice(id: InvoiceRowId, shown: Pick<Invoice, 'display_mode'>) {
  return api.post(apiPath`invoice/${id}/save`, shown, jsonBody);
}

/** Makes what the lines come to the invoice's total. */
export function syncInvoiceTotal(id: InvoiceRowId, total: number) {
  return api.put(apiPath`invoice/${id}/sync-total`, { total });
}

/** Keeps everybody from changing the invoice, or lets them again. */
export function lockInvoice(id: InvoiceRowId, locked: boolean) {
  return api.put(apiPath`invoice_lock/${id}/${locked ? 1 : 0}`);
}

/**
 * Mails an invoice. `bodyText` is HTML, `fileName` the path of the uploaded PDF. It is refused with 409 when the invoice no
 * longer has that `status`.
 */
export function sendInvoice(
  number: InvoiceNumber,
  clientEmail: string,
  ccedEmails: readonly string[],
  subject: string,
  bodyText: string,
  senderName: string,
  fileName: string,
  status: InvoiceStatus,
) {
  return api.post(apiPath`invoices/${number}/send`, {
    clientEmail,
    ccedEmails,
    subject,
    bodyText,
    senderName,
    fileName,
    status,
  });
}

export function deleteInvoice(id: InvoiceRowId) {
  return api.delete(apiPath`invoices/${id}`);
}
