import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { longJob } from '../api/longJob.ts';
import { apiPath } from '../lib/apiPath.ts';
import { exactAmounts } from '../lib/exactAmounts.ts';
import type {
  AccountBalanceGroup,
  AccountBalanceSummary,
  ExpenseMappings,
  QuickBooksAccount,
  QuickBooksStatus,
  SyncPhase,
  TransactionSearch,
} from '../records/accounting.ts';
import type { Invoice, InvoiceNumber } from '../records/invoice.ts';
import type { ServiceResult } from '../records/result.ts';

export function getQuickBooksStatus(): Promise<ServiceResult<QuickBooksStatus>> {
  return api.get('quickbooks/status');
}

/** Answers the address at which the person lets us in: open it only when `secureLink` does. */
export function connectQuickBooks(): Promise<ServiceResult<{ auth_url: string }>> {
  return api.post('quickbooks/connect');
}

export function disconnectQuickBooks(): Promise<ServiceResult> {
  return api.post('quickbooks/disconnect');
}

export function syncInvoiceToQuickBooks(
  number: InvoiceNumber,
  mode: Invoice['display_mode'],
): Promise<ServiceResult<{ quickbooks_invoice_id: string }>> {
  return api.post(apiPath`quickbooks/sync-invoice/${number}`, { mode });
}

/** Imports whatever is new, without a review. */
export function syncQuickBooks(): Promise<
  ServiceResult<{ phases: Readonly<Partial<Record<'customers' | 'invoices' | 'payments' | 'expenses', SyncPhase>>> }>
> {
  return api.post('quickbooks/sync', {}, {}, longJob());
}

/** Finds out why a transaction did not arrive. `days` is how far from the date it looks. */
export function diagnoseQuickBooksTransaction({
  date,
  amount,
  vendor,
  days = 3,
}: {
  readonly date?: string;
  readonly amount?: number | '' | null;
  /** A part of the name. */
  readonly vendor?: string;
  readonly days?: number;
}) {
  const query = { days, date: date || null, amount: amount === '' ? null : amount, vendor: vendor || null };
  return api
    .get<{ verdict: string; results: Readonly<Record<string, TransactionSearch>> }>(
      'quickbooks/diagnose-transaction',
      query,
      {},
      false,
      longJob(),
    )
    .then(exactAmounts);
}

/** Refused with `needs_reconnect` when QuickBooks has ended the connection. */
export function getQuickBooksAccounts(): Promise<
  ServiceResult<{ accounts: QuickBooksAccount[] }, { needs_reconnect: boolean }>
> {
  return api.get('quickbooks/accounts');
}

export function getExpenseMappings(): Promise<ServiceResult<{ mappings: ExpenseMappings }>> {
  return api.get('quickbooks/expense-mappings');
}

/** Saves the whole record: a kind that is missing has no account any more. */
export function saveExpenseMappings(mappings: ExpenseMappings): Promise<ServiceResult<{ mappings?: ExpenseMappings }>> {
  return api.put('quickbooks/expense-mappings', { mappings }, jsonBody);
}

/** Writes the kind and the client of an imported expense back to where it came from. */
export function pushExpenseToQuickBooks(expenseId: number): Promise<ServiceResult> {
  return api.post(apiPath`expenses/${expenseId}/push-to-quickbooks`, {}, jsonBody);
}

/** Has the server ask QuickBooks for the balances, which `getAccountBalances` then gives. */
export function syncAccountBalances(): Promise<
  ServiceResult<{
    counts: { readonly total?: number; readonly created?: number; readonly updated?: number };
    synced_at: string;
  }>
> {
  return api.post('quickbooks/account-balances/sync', {}, jsonBody, longJob());
}

/** The balances as they were when they were last synced; never, when the time is missing. */
export function getAccountBalances() {
  return api
    .get<{ last_synced_at?: string | null; summary: AccountBalanceSummary; groups: AccountBalanceGroup[] }>(
      'quickbooks/account-balances',
    )
    .then(exactAmounts);
}
