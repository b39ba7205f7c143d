import type { Client, ClientStatus } from './client.ts';
import type { Expense } from './expense.ts';
import type { InvoiceNumber, RecurringItem } from './invoice.ts';
import { amount, list, maybe, needed, neededNumber, neededText, record } from './record.ts';

/** All that can be billed for a period, client by client. Days are "YYYY-MM-DD". */
export interface BatchPreview {
  readonly from: string;
  readonly to: string;
  readonly next_invoice_id_start: InvoiceNumber;
  readonly clients: readonly BatchPreviewClient[];
  /** Those of the month before it that still wait. */
  readonly earlier_timers?: TimersBeside | null;
  /** Those since its end. */
  readonly later_timers?: TimersBeside | null;
}

/** Timers that a period leaves behind, and their days, both included. */
export interface TimersBeside {
  readonly count: number;
  readonly from: string;
  readonly to: string;
}

export interface BatchPreviewClient {
  readonly client_id: Client['id'];
  readonly client_name: string;
  readonly client_status?: ClientStatus | null;
  /** Who pays, when it is another client. */
  readonly billable_client_name: string | null;
  readonly timer_count: number;
  readonly timer_amount: number | null;
  /** Of its time by the hour, what would be billed for nothing: neither the timers nor anything else says at which rate. */
  readonly unrated_hours?: number | null;
  /** Its timers by the hour that nobody has reviewed. */
  readonly unreviewed_count?: number | null;
  readonly total_amount: number | null;
  readonly next_invoice_id: InvoiceNumber;
  readonly expenses: readonly BatchExpense[];
  readonly recurring_items: readonly BatchRecurringItem[];
}

interface BatchExpense {
  readonly id: Expense['id'];
  readonly report_at: string;
  readonly notes: string | null;
  /** "qb" for what came from QuickBooks. */
  readonly source: string | null;
  readonly amount: number | null;
}

interface BatchRecurringItem {
  readonly id: RecurringItem['id'];
  readonly project_name: string | null;
  readonly description: string | null;
  /** "YYYY-MM", in order: those that are billed at once. */
  readonly months?: readonly string[];
  /** Of all of them. */
  readonly amount: number | null;
}

export interface BatchResult {
  readonly totals?: { readonly invoices_created: number; readonly total_amount: number | null };
  readonly fully_amortized_alerts: readonly FullyAmortizedAlert[];
}

/** A recurring item whose charges have paid back the expense that they spread. */
export interface FullyAmortizedAlert {
  readonly recurring_item_id: RecurringItem['id'];
  readonly recurring_description: string;
  readonly amortized_amount: number | null;
  readonly expense_cost: number | null;
  readonly expense_notes: string | null;
}

export const batchPreviewClient = record<BatchPreviewClient>({
  client_id: needed,
  client_name: '',
  timer_count: 0,
  timer_amount: amount,
  unrated_hours: maybe(amount),
  unreviewed_count: maybe(amount),
  total_amount: amount,
  next_invoice_id: needed,
  expenses: list(record<BatchExpense>({ id: neededNumber, report_at: '', amount })),
  recurring_items: list(record<BatchRecurringItem>({ id: neededNumber, months: maybe(list(neededText)), amount })),
});

export const timersBeside = record<TimersBeside>({ count: neededNumber, from: needed, to: needed });

export const batchTotals = record<NonNullable<BatchResult['totals']>>({ invoices_created: 0, total_amount: amount });

export const fullyAmortizedAlert = record<FullyAmortizedAlert>({
  recurring_item_id: neededNumber,
  recurring_description: '',
  amortized_amount: amount,
  expense_cost: amount,
});
