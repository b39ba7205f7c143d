import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { longJob } from '../api/longJob.ts';
import type {
  QuickBooksCustomer,
  QuickBooksExpense,
  QuickBooksInvoice,
  QuickBooksPayment,
} from '../records/accounting.ts';
import type { ServiceResult } from '../records/result.ts';

/** What waits in QuickBooks. Rows go back to the server as they came, so that nothing here touches them. */
interface Preview<Row, Count extends string> {
  readonly rows: readonly Row[];
  readonly stats: Readonly<Record<'fetched' | Count, number>>;
}

interface ExpensePreview extends Preview<QuickBooksExpense, 'already_imported'> {
  readonly pagination: { readonly has_more: boolean; readonly next_cursor: number | null };
}

type Imported<Count extends string = 'created'> = Promise<
  ServiceResult<{ totals: Readonly<Partial<Record<Count, number>>> }>
>;

/** A customer that becomes one with an existing client, or a new client. */
export type ImportedCustomer =
  | { readonly qb_id: string; readonly link_to: string }
  | Omit<QuickBooksCustomer, 'name_collision' | 'collision_existing_id'>;

export const previewQuickBooksCustomers = () =>
  preview<Preview<QuickBooksCustomer, 'already_linked' | 'name_collision'>>('quickbooks/import/customers/preview');

export const previewQuickBooksInvoices = () =>
  preview<Preview<QuickBooksInvoice, 'already_imported' | 'customer_not_linked'>>('quickbooks/import/invoices/preview');

export const previewQuickBooksPayments = () =>
  preview<Preview<QuickBooksPayment, 'already_imported' | 'standalone_skipped' | 'invoice_not_imported'>>(
    'quickbooks/import/payments/preview',
  );

/** One page; the next begins at the answer's `next_cursor`. Days are "YYYY-MM-DD". */
export const previewQuickBooksExpenses = (limit = 1000, since?: string | null, until?: string | null, cursor = 1) =>
  preview<ExpensePreview>('quickbooks/import/expenses/preview', pageOf(limit, since, until, cursor));

/** The same for payments of vendors' bills. */
export const previewQuickBooksBillPayments = (limit = 1000, since?: string | null, until?: string | null, cursor = 1) =>
  preview<ExpensePreview>('quickbooks/import/bill-payments/preview', pageOf(limit, since, until, cursor));

export const commitQuickBooksCustomers = (rows: readonly ImportedCustomer[]): Imported<'created' | 'linked'> =>
  commit('quickbooks/import/customers/commit', rows);

export const commitQuickBooksInvoices = (rows: readonly QuickBooksInvoice[]): Imported =>
  commit('quickbooks/import/invoices/commit', rows);

export const commitQuickBooksPayments = (rows: readonly QuickBooksPayment[]): Imported =>
  commit('quickbooks/import/payments/commit', rows);

/** At most 100 rows. */
export const commitQuickBooksExpenses = (rows: readonly QuickBooksExpense[]): Imported =>
  commit('quickbooks/import/expenses/commit', rows);

/** At most 100 rows. */
export const commitQuickBooksBillPayments = (rows: readonly QuickBooksExpense[]): Imported =>
  commit('quickbooks/import/bill-payments/commit', rows);

/** Fills in what earlier imports left out of expenses; answers how many changed. */
export function backfillQuickBooksExpenses({
  since,
  until,
}: { readonly since?: string; readonly until?: string } = {}): Promise<ServiceResult<{ updated: number }>> {
  const days = { since: since || null, until: until || null };
  return api.post('quickbooks/import/expenses/backfill', days, {}, longJob());
}

function preview<Answer extends object>(path: string, page: object = {}): Promise<ServiceResult<Answer>> {
  return api.get(path, page, {}, false, longJob());
}

function commit<Answer extends object>(path: string, rows: readonly object[]): Promise<ServiceResult<Answer>> {
  return api.post(path, { rows }, jsonBody, longJob());
}

function pageOf(limit: number, since: string | null | undefined, until: string | null | undefined, cursor: number) {
  return { limit, cursor, since: since || null, until: until || null };
}
