import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import {
  type CandidateInvoice,
  candidateInvoice,
  type Expense,
  expense,
  expenseAmortization,
  expenseCategory,
  type ExpenseKind,
  type ExpenseTotals,
  expenseTotals,
} from '../records/expense.ts';
import type { InvoiceRowId } from '../records/invoice.ts';
import { amount, answer, list, maybe, needed, neededText, record } from '../records/record.ts';
import type { AdditionTerms } from './invoices.ts';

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

interface Attribution {
  readonly project_id?: string;
  readonly client_id?: string;
}

/** An empty value takes away what the expense had. */
export interface ExpenseChanges extends Attribution {
  readonly category_id?: CategoryChoice;
  readonly kind?: ExpenseKind | '';
  readonly notes?: string;
}

/** A part of an expense. */
export interface ExpenseSplit extends Attribution {
  readonly expense: number;
  /** What the client is charged; as much as it cost when absent. */
  readonly invoice_amount?: number;
  readonly notes?: string;
}

export interface ExpensePage {
  readonly rows: readonly Expense[];
  readonly totals?: ExpenseTotals;
  /** Counts the rows on all pages. */
  readonly matching: number;
  readonly qb_categories: readonly CountedCategory[];
}

/** What QuickBooks calls some expenses, and how many. */
export interface CountedCategory {
  readonly quickbooks_category: string;
  readonly n: number;
}

const expensePage = answer<ExpensePage>(
  {
    rows: maybe(list(expense)),
    totals: maybe(expenseTotals),
    matching: 0,
    qb_categories: maybe(list(record<CountedCategory>({ quickbooks_category: needed, n: 0 }))),
  },
  ({ rows }) => ({ matching: rows?.length ?? 0 }),
);

export function getExpenses(params: ExpenseQuery = {}, signal?: AbortSignal) {
  return api.expecting(expensePage).get('expenses', params, signal);
}

/** The expense as it is by now, unless the answer leaves that out. */
const changedExpense = answer<{ readonly expense?: Expense }>({ expense: maybe(expense) });

export function createExpense(
  data: Attribution & {
    readonly expense: number;
    readonly notes: string;
    readonly report_at: string;
    readonly is_paid: boolean;
  },
) {
  return api.expecting(changedExpense).post('expenses', data);
}

export function updateExpense(id: number, fields: ExpenseChanges) {
  return api.expecting(changedExpense).patch(apiPath`expenses/${id}`, fields);
}

/** Sets the same on several expenses; answers how many changed. */
export function bulkAssignExpenses(ids: readonly Expense['id'][], fields: Omit<ExpenseChanges, 'notes'>) {
  return api.expecting({ updated: maybe(amount) }).post('expenses/bulk-assign', { ids, ...fields });
}

export function deleteExpense(id: number) {
  return api.delete(apiPath`expenses/${id}`);
}

/** The warning says that the parts do not add up to the whole. */
export function splitExpense(id: number, splits: readonly ExpenseSplit[]) {
  return api
    .expecting<{ children: readonly Expense[]; drift_warning?: string }>({ children: maybe(list(expense)) })
    .post(apiPath`expenses/${id}/split`, { splits }, jsonBody);
}

export function getExpenseCategories(signal?: AbortSignal) {
  return api.expecting({ categories: maybe(list(expenseCategory)) }).get('expense-categories', {}, signal);
}

/** Makes a category of the company's own from what QuickBooks calls the expense. */
export function acceptExpenseCategory(id: number) {
  return api.expecting({ category: expenseCategory }).post(apiPath`expenses/${id}/accept-category`);
}

export function bulkAcceptExpenseCategories(ids: readonly Expense['id'][]) {
  return api
    .expecting({ updated: maybe(amount), skipped: maybe(amount), categories: maybe(list(expenseCategory)) })
    .post('expenses/bulk-accept-category', { ids: ids.map(String) }, jsonBody);
}

/** Classifies what comes from the same vendor like this expense; answers how many older ones that changed. */
export function saveExpenseAsRule(id: number) {
  return api.expecting({ applied_to: maybe(amount) }).post(apiPath`expenses/${id}/save-as-rule`);
}

interface CandidateInvoices {
  readonly invoices: readonly CandidateInvoice[];
  /** Why there is none. */
  readonly diagnostic?: string;
  /** What a new line for the expense says, unless told. None where there is nothing to say, or the server can't be told. */
  readonly description?: string;
  /** What a recurring item is called that charges for the expense already. */
  readonly recurring_item?: string | null;
  /** What its client would read on the invoice that was asked about. */
  readonly lines?: readonly string[];
}

/** `about` asks what a portion of the expense would add to one of the invoices. */
export function getCandidateInvoices(
  id: number,
  signal?: AbortSignal,
  about?: { readonly invoice: InvoiceRowId; readonly amount?: number; readonly description?: string },
) {
  return api
    .expecting<CandidateInvoices>({ invoices: maybe(list(candidateInvoice)), lines: maybe(list(neededText)) })
    .get(apiPath`expenses/${id}/candidate-invoices`, about && { ...about }, signal);
}

export interface ExpenseBillingTerms extends AdditionTerms {
  /** What a new line for the expense says. */
  readonly description?: string;
}

/** Bills an expense, or all that is left of it when no amount is given. */
export function addExpenseToInvoice(
  expenseId: number,
  invoiceId: InvoiceRowId,
  part: number | null = null,
  terms: ExpenseBillingTerms = {},
) {
  return api
    .expecting({ amount_added: maybe(amount) })
    .post(apiPath`expenses/${expenseId}/add-to-invoice/${invoiceId}`, { amount: part, ...terms });
}

export function getExpenseAmortization(id: number, signal?: AbortSignal) {
  return api.expecting(expenseAmortization).get(apiPath`expenses/${id}/amortization`, undefined, signal);
}
