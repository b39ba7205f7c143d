import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { longJob } from '../api/longJob.ts';
import {
  type QuickBooksCustomer,
  quickBooksCustomer,
  type QuickBooksExpense,
  quickBooksExpense,
  type QuickBooksInvoice,
  quickBooksInvoice,
  type QuickBooksPayment,
  quickBooksPayment,
} from '../records/accounting.ts';
import { amount, answer, byKey, list, maybe, neededFlag, Reader, record } from '../records/record.ts';
import { invalidateClientsCache } from './clients.ts';

/** How many rows of some kind there are. */
export type Counts<Name extends string> = Readonly<Partial<Record<Name, number | null>>>;

/** What waits in QuickBooks. */
interface Preview<Row, Count extends string> {
  readonly rows: readonly Row[];
  readonly stats?: Counts<'fetched' | Count>;
}

interface ExpensePreview extends Preview<QuickBooksExpense, 'already_imported'> {
  /** None after the last page. */
  readonly pagination?: NextPage;
}

interface NextPage {
  readonly has_more: boolean;
  readonly next_cursor: number | null;
}

const counts = maybe(byKey(amount));

/** Without how many there are, nothing was counted: an empty record or null says no more than that. */
const stats = maybe(
  new Reader((...sent) => {
    const read = counts.read(...sent);
    return read?.fetched == null ? undefined : read;
  }),
);

const idOf = ({ qb_id }: { readonly qb_id: string }) => qb_id;

/** One payment may pay several invoices. */
export const idOfPayment = ({ qb_payment_id, qb_invoice_id }: QuickBooksPayment) => `${qb_payment_id}|${qb_invoice_id}`;

/** Each row as it came, which is how the server wants it back. */
const sentRows = new WeakMap<object, object>();

/** A customer that becomes one with an existing client, or a new client. */
export type ImportedCustomer =
  | { readonly qb_id: string; readonly link_to: string }
  | Omit<QuickBooksCustomer, 'name_collision' | 'collision_existing_id'>;

const customerPreview = answer<Preview<QuickBooksCustomer, 'already_linked' | 'name_collision'>>({
  rows: asSent(quickBooksCustomer, idOf),
  stats,
});

const invoicePreview = answer<Preview<QuickBooksInvoice, 'already_imported' | 'customer_not_linked'>>({
  rows: asSent(quickBooksInvoice, idOf),
  stats,
});

const paymentPreview = answer<
  Preview<QuickBooksPayment, 'already_imported' | 'standalone_skipped' | 'invoice_not_imported'>
>({ rows: asSent(quickBooksPayment, idOfPayment), stats });

const expensePreview = answer<ExpensePreview>({
  rows: asSent(quickBooksExpense, idOf),
  stats,
  pagination: maybe(record<NextPage>({ has_more: neededFlag })),
});

export const previewQuickBooksCustomers = () =>
  api.expecting(customerPreview).get('quickbooks/import/customers/preview', {}, longJob());

export const previewQuickBooksInvoices = () =>
  api.expecting(invoicePreview).get('quickbooks/import/invoices/preview', {}, longJob());

export const previewQuickBooksPayments = () =>
  api.expecting(paymentPreview).get('quickbooks/import/payments/preview', {}, longJob());

/** One page; the next begins at the answer's `next_cursor`. Days are "YYYY-MM-DD". */
export function previewQuickBooksExpenses(limit = 1000, since?: string | null, until?: string | null, cursor = 1) {
  const page = pageOf(limit, since, until, cursor);
  return api.expecting(expensePreview).get('quickbooks/import/expenses/preview', page, longJob());
}

/** The same for payments of vendors' bills. */
export function previewQuickBooksBillPayments(limit = 1000, since?: string | null, until?: string | null, cursor = 1) {
  const page = pageOf(limit, since, until, cursor);
  return api.expecting(expensePreview).get('quickbooks/import/bill-payments/preview', page, longJob());
}

export const commitQuickBooksCustomers = (rows: readonly ImportedCustomer[]) =>
  commit('quickbooks/import/customers/commit', rows).finally(invalidateClientsCache);

export const commitQuickBooksInvoices = (rows: readonly QuickBooksInvoice[]) =>
  commit('quickbooks/import/invoices/commit', rows);

export const commitQuickBooksPayments = (rows: readonly QuickBooksPayment[]) =>
  commit('quickbooks/import/payments/commit', rows);

/** At most 100 rows. */
export const commitQuickBooksExpenses = (rows: readonly QuickBooksExpense[]) =>
  commit('quickbooks/import/expenses/commit', rows);

/** At most 100 rows. */
export const commitQuickBooksBillPayments = (rows: readonly QuickBooksExpense[]) =>
  commit('quickbooks/import/bill-payments/commit', rows);

/** Fills in what earlier imports left out of expenses; answers how many changed. */
export function backfillQuickBooksExpenses({
  since,
  until,
}: { readonly since?: string; readonly until?: string } = {}) {
  const days = { since: since || null, until: until || null };
  return api.expecting({ updated: maybe(amount) }).post('quickbooks/import/expenses/backfill', days, {}, longJob());
}

/** The rows to look over, each once: of one that came twice, two records would be made. */
function asSent<Row extends object>(row: Reader<Row>, idOfRow: (row: Row) => string): Reader<readonly Row[]> {
  const keeping = new Reader<Row>((sent, ...report) => {
    const read = row.read(sent, ...report);
    if (read) sentRows.set(read, sent as object);
    return read;
  });
  const rows = list(keeping);
  const unique = new Reader<readonly Row[]>((...sent) => {
    const read = rows.read(...sent);
    return read && [...new Map(read.map((each) => [idOfRow(each), each])).values()];
  }, []);
  return maybe(unique);
}

/** Answers how many rows made a new record, and how many customers became one with a client. */
function commit(path: string, rows: readonly object[]) {
  return api
    .expecting<{ totals?: Counts<'created' | 'linked'> }>({ totals: counts })
    .post(path, { rows: rows.map((row) => sentRows.get(row) ?? row) }, jsonBody, longJob());
}

function pageOf(limit: number, since: string | null | undefined, until: string | null | undefined, cursor: number) {
  return { limit, cursor, since: since || null, until: until || null };
}
