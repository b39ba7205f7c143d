import type { Expense, ExpenseCategory } from '#core/records/expense.ts';
import type { RecurringItem } from '#core/records/invoice.ts';

/** What was billed of an expense follows from the items on invoices. */
export type ExpenseRow = Omit<
  Expense,
  'category_name' | 'is_invoiced' | 'amortized_amount' | 'remaining_amount' | 'fully_amortized'
> & {
  readonly company_id: number;
  readonly expense: number;
  /** What clients are charged for it; as much as it cost when absent. */
  readonly invoice_amount?: number;
};

/** How owners classify what comes from a vendor. */
export type ExpenseRuleRow = Pick<ExpenseRow, 'company_id' | 'kind' | 'project_id' | 'client_id'> & {
  readonly vendor: string;
};

export interface RecurringRow extends Omit<RecurringItem, 'charged_months'> {
  readonly cost: number;
  /** It is kept with its id, so that "Undo" also brings back which months were charged. */
  readonly is_deleted?: boolean;
  /** What `linked_expense_id` named, while that is deleted: the whole, where it was split. */
  readonly deleted_expense_id?: number | null;
  /** The project that it was written for, from when the expense that it pays back got one. */
  readonly own_project_id?: string | null;
}

export interface ExpenseRecords {
  /** One that was split stays as the parent of its parts, which count in its place. */
  expenses: ExpenseRow[];
  /** Their ids are never given again, and what came from QuickBooks doesn't come back by itself. */
  deletedExpenses: Pick<ExpenseRow, 'id' | 'company_id' | 'quickbooks_expense_id'>[];
  /** At most one for each vendor of a company. */
  expenseRules: ExpenseRuleRow[];
  expenseCategories: (ExpenseCategory & { company_id: number })[];
  recurringItems: RecurringRow[];
}
