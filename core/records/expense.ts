import type { Invoice, InvoiceNumber, InvoiceStatus, RecurringItem } from './invoice.ts';
import { amount, answer, byKey, list, maybe, needed, neededNumber, record } from './record.ts';

/** Owner draws and transfers are no cost of the business. */
export type ExpenseKind = 'overhead' | 'labor' | 'resale' | 'pass_through' | 'owner_draw' | 'transfer';

export interface Expense {
  readonly id: number;
  /** "YYYY-MM-DD". */
  readonly report_at: string;
  /** The description that people may change. */
  readonly notes: string | null;
  readonly bank_description: string | null;
  readonly vendor: string | null;
  /** Amount in dollars. */
  readonly expense: number | null;
  readonly kind: ExpenseKind | null;
  /** What QuickBooks calls it; the company's own category stands beside it. */
  readonly quickbooks_category: string | null;
  readonly category_id: number | null;
  readonly category_name: string | null;
  readonly project_id: string | null;
  readonly client_id: string | null;
  /** Set when it was imported. */
  readonly quickbooks_expense_id: string | null;
  /** The expense that this one was split from. */
  readonly parent_expense_id: number | null;
  readonly is_invoiced: boolean;
  /** Billed to clients so far. */
  readonly amortized_amount: number | null;
  readonly remaining_amount: number | null;
  readonly fully_amortized: boolean;
}

/** A category of the company's own. */
export interface ExpenseCategory {
  readonly id: number;
  readonly name: string;
}

/** Figures of all expenses that match a filter. */
export interface ExpenseTotals {
  readonly count: number;
  readonly sum: number | null;
  /** The real cost is what running the business cost, so neither owner draws nor transfers. */
  readonly by_kind?: Readonly<Partial<Record<ExpenseKind | 'real_cost', number | null>>>;
}

/** An invoice on which an expense could be billed. */
export type CandidateInvoice = Pick<Invoice, 'id' | 'invoice_id' | 'date' | 'status' | 'total'>;

/** Where an expense was billed, and what goes on billing it. */
export interface ExpenseAmortization {
  readonly expense: Expense;
  readonly amortized_amount: number | null;
  readonly remaining_amount: number | null;
  readonly fully_amortized: boolean;
  readonly line_items: readonly BilledPart[];
  readonly recurring_items: readonly RepeatedPart[];
}

/** A part of an expense on an invoice. */
interface BilledPart {
  readonly item_id: number;
  readonly invoice_date: string;
  readonly invoice_number: InvoiceNumber;
  readonly client_name: string | null;
  readonly invoice_status: InvoiceStatus;
  readonly amount: number | null;
}

/** A part of an expense that is billed again and again. */
interface RepeatedPart extends Pick<RecurringItem, 'id' | 'description' | 'cost'> {
  readonly project_name: string | null;
}

export const expense = record<Expense>({
  id: neededNumber,
  report_at: '',
  expense: amount,
  is_invoiced: false,
  amortized_amount: amount,
  remaining_amount: amount,
  fully_amortized: false,
});

export const expenseCategory = record<ExpenseCategory>({ id: neededNumber, name: '' });

export const expenseTotals = record<ExpenseTotals>({ count: 0, sum: amount, by_kind: maybe(byKey(amount)) });

export const candidateInvoice = record<CandidateInvoice>({
  id: needed,
  invoice_id: needed,
  status: needed,
  total: amount,
});

export const expenseAmortization = answer<ExpenseAmortization>({
  expense,
  amortized_amount: amount,
  remaining_amount: amount,
  fully_amortized: false,
  line_items: list(
    record<BilledPart>({
      item_id: neededNumber,
      invoice_date: '',
      invoice_number: needed,
      invoice_status: needed,
      amount,
    }),
  ),
  recurring_items: list(record<RepeatedPart>({ id: neededNumber, description: '', cost: amount })),
});
