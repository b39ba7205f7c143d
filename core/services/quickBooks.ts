import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { longJob } from '../api/longJob.ts';
import { apiPath } from '../lib/apiPath.ts';
import {
  type AccountBalanceGroup,
  accountBalanceGroup,
  type AccountBalanceSummary,
  accountBalanceSummary,
  type ExpenseMappings,
  expenseMappings,
  type QuickBooksAccount,
  quickBooksAccount,
  quickBooksStatus,
  type SyncPhase,
  syncPhase,
  type TransactionSearch,
  transactionSearch,
} from '../records/accounting.ts';
import type { Invoice, InvoiceNumber } from '../records/invoice.ts';
import { amount, byKey, list, maybe, text } from '../records/record.ts';
import type { ServiceResult } from '../records/result.ts';
import { invalidateClientsCache } from './clients.ts';

export function getQuickBooksStatus(signal?: AbortSignal) {
  return api.expecting(quickBooksStatus).get('quickbooks/status', undefined, signal);
}

/** Answers the address at which the person lets us in: open it only when `secureLink` does. Or why there is none. */
export function connectQuickBooks() {
  return api
    .expecting<{ auth_url?: string; error?: string }>({ auth_url: text, error: text })
    .post('quickbooks/connect');
}

export function disconnectQuickBooks() {
  return api.post('quickbooks/disconnect');
}

export function syncInvoiceToQuickBooks(number: InvoiceNumber, mode: Invoice['display_mode']) {
  return api
    .expecting<Partial<Pick<Invoice, 'quickbooks_invoice_id'>>>({})
    .post(apiPath`quickbooks/sync-invoice/${number}`, { mode });
}

/** Imports whatever is new, without a review. */
export function syncQuickBooks() {
  type Phases = Readonly<Partial<Record<'customers' | 'invoices' | 'payments' | 'expenses', SyncPhase>>>;
  return api
    .expecting<{ phases?: Phases }>({ phases: maybe(byKey(syncPhase)) })
    .post('quickbooks/sync', {}, {}, longJob())
    .finally(invalidateClientsCache);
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
    .expecting<{ verdict: string; results: Readonly<Record<string, TransactionSearch>> }>({
      verdict: '',
      results: byKey(transactionSearch),
    })
    .get('quickbooks/diagnose-transaction', query, longJob());
}

/** Refused with `needs_reconnect` when QuickBooks has ended the connection. */
export function getQuickBooksAccounts(): Promise<
  ServiceResult<{ accounts: readonly QuickBooksAccount[] }, { needs_reconnect: boolean }>
> {
  return api
    .expecting<{ accounts: readonly QuickBooksAccount[] }>({ accounts: maybe(list(quickBooksAccount)) })
    .get('quickbooks/accounts');
}

export function getExpenseMappings(signal?: AbortSignal) {
  return api.expecting({ mappings: maybe(expenseMappings) }).get('quickbooks/expense-mappings', undefined, signal);
}

/** Saves the whole record: a kind that is missing has no account any more. */
export function saveExpenseMappings(mappings: ExpenseMappings) {
  return api.expecting({ mappings: maybe(expenseMappings) }).put('quickbooks/expense-mappings', { mappings }, jsonBody);
}

/** Writes the kind and the client of an imported expense back to where it came from. */
export function pushExpenseToQuickBooks(expenseId: number) {
  return api.post(apiPath`expenses/${expenseId}/push-to-quickbooks`, {}, jsonBody);
}

/** Has the server ask QuickBooks for the balances, which `getAccountBalances` then gives. */
export function syncAccountBalances() {
  return api
    .expecting<{
      counts?: Readonly<Partial<Record<'total' | 'created' | 'updated', number | null>>>;
      synced_at?: string;
    }>({ counts: maybe(byKey(amount)) })
    .post('quickbooks/account-balances/sync', {}, jsonBody, longJob());
}

export interface AccountBalances {
  /** None before the first pull, which also brings the rest. */
  readonly last_synced_at?: string | null;
  readonly summary?: AccountBalanceSummary | null;
  readonly groups: readonly AccountBalanceGroup[];
}

/** The balances as they were when they were last synced. */
export function getAccountBalances(signal?: AbortSignal) {
  return api
    .expecting<AccountBalances>({ summary: maybe(accountBalanceSummary), groups: maybe(list(accountBalanceGroup)) })
    .get('quickbooks/account-balances', undefined, signal);
}
