import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import { exactAmounts } from '../lib/exactAmounts.ts';
import type {
  CandidateInvoice,
  Expense,
  ExpenseAmortization,
  ExpenseCategory,
  ExpenseKind,
  ExpenseTotals,
} from '../records/expense.ts';
import type { InvoiceRowId } from '../records/invoice.ts';
import type { ServiceResult } from '../records/result.ts';

export interface ExpenseQuery {
  /** Whether it belongs to a project. */
  readonly status?: 'unattached' | 'attached' | 'all';
  readonly source?: 'imported' | 'manual' | 'all';
  readonly kind?: ExpenseKind | 'none' | 'all';
  /** Days, "YYYY-MM-DD". */
  readonly from?: string;
  readonly to?: string;
  /** A part of the description. */
  readonly q?: string;
  /** What QuickBooks calls it, or "none". */
  readonly qb_category?: string;
  /** Id of a category of the company's own, or "none". */
  readonly category?: string;
  readonly min_amount?: string;
  readonly max_amount?: string;
  readonly sort?: 'date' | 'amount' | 'description';
  readonly limit?: number;
  readonly offset?: number;
}

/** An id, the name of a category to be made, or none. */
export type CategoryChoice = number | `${number}` | `new:${string}` | '';

/** Ids of expenses, also as the text that keys of a record are. */
type Chosen = readonly (number | string)[];

interface Attribution {
  readonly project_id?: string;
  readonly client_id?: string;
}

export interface ExpenseChanges extends Attribution {
  readonly category_id?: CategoryChoice;
  readonly kind?: ExpenseKind;
  readonly notes?: string;
}

/** A part of an expense. */
export interface ExpenseSplit extends Attribution {
  readonly expense: number;
  /** What the client is charged; as much as it cost when absent. */
  readonly invoice_amount?: number;
  readonly notes?: string;
}

/** `matching` counts the rows on all pages. */
export function getExpenses(params: ExpenseQuery = {}) {
  return api
    .get<{
      rows: Expense[];
      totals: ExpenseTotals;
      matching: number;
      qb_categories: { readonly quickbooks_category: string; readonly n: number }[];
    }>('expenses', params)
    .then(exactAmounts);
}

export function createExpense(
  data: Attribution & {
    readonly expense: number;
    readonly notes: string;
    readonly report_at: string;
    readonly is_paid: boolean;
  },
) {
  return api.post<{ expense: Expense }>('expenses', data).then(exactAmounts);
}

export function updateExpense(id: number, fields: ExpenseChanges) {
  return api.patch<{ expense: Expense }>(apiPath`expenses/${id}`, fields).then(exactAmounts);
}

/** Sets the same on several expenses; answers how many changed. */
export function bulkAssignExpenses(
  ids: Chosen,
  fields: Omit<ExpenseChanges, 'notes'>,
): Promise<ServiceResult<{ updated: number }>> {
  return api.post('expenses/bulk-assign', { ids, ...fields });
}

export function deleteExpense(id: number): Promise<ServiceResult> {
  return api.delete(apiPath`expenses/${id}`);
}

/** The warning says that the parts do not add up to the whole. */
export function splitExpense(id: number, splits: readonly ExpenseSplit[]) {
  return api
    .post<{ children: Expense[]; drift_warning?: string }>(apiPath`expenses/${id}/split`, { splits }, jsonBody)
    .then(exactAmounts);
}

export function getExpenseCategories(): Promise<ServiceResult<{ categories: ExpenseCategory[] }>> {
  return api.get('expense-categories');
}

/** Makes a category of the company's own from what QuickBooks calls the expense. */
export function acceptExpenseCategory(id: number): Promise<ServiceResult<{ category: ExpenseCategory }>> {
  return api.post(apiPath`expenses/${id}/accept-category`);
}

export function bulkAcceptExpenseCategories(
  ids: Chosen,
): Promise<ServiceResult<{ updated: number; skipped: number; categories: ExpenseCategory[] }>> {
  return api.post('expenses/bulk-accept-category', { ids }, jsonBody);
}

/** Classifies what comes from the same vendor like this expense; answers how many older ones that changed. */
export function saveExpenseAsRule(id: number): Promise<ServiceResult<{ applied_to: number }>> {
  return api.post(apiPath`expenses/${id}/save-as-rule`);
}

/** The diagnostic says why there is no invoice. */
export function getCandidateInvoices(id: number) {
  return api
    .get<{ invoices: CandidateInvoice[]; diagnostic?: string }>(apiPath`expenses/${id}/candidate-invoices`)
    .then(exactAmounts);
}

/** Bills an expense, or all that is left of it when no amount is given. */
export function addExpenseToInvoice(expenseId: number, invoiceId: InvoiceRowId, amount: number | null = null) {
  return api
    .post<{ amount_added: number }>(apiPath`expenses/${expenseId}/add-to-invoice/${invoiceId}`, { amount })
    .then(exactAmounts);
}

export function getExpenseAmortization(id: number) {
  return api.get<ExpenseAmortization>(apiPath`expenses/${id}/amortization`).then(exactAmounts);
}
