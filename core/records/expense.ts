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
  readonly expense: number;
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
  readonly amortized_amount: number;
  readonly remaining_amount: number;
  readonly fully_amortized: boolean;
}

/** A category of the company's own. */
export interface ExpenseCategory {
  readonly id: number;
  readonly name: string;
}
