import type {
  AccountBalance,
  QuickBooksCustomer,
  QuickBooksExpense,
  QuickBooksInvoice,
  QuickBooksPayment,
} from '#core/records/accounting.ts';
import type { ExpenseKind } from '#core/records/expense.ts';

/** A company's books in QuickBooks, with all that waits there to be imported. */
export interface QuickBooksBooks {
  readonly company_id: number;
  readonly realm_id: string;
  /** None while disconnected. */
  readonly connected_at: string | null;
  readonly balances_synced_at: string | null;
  readonly accounts: readonly AccountBalance[];
  /** Ids of accounts. */
  readonly mappings: Partial<Record<ExpenseKind, string>>;
  /** Customers that became clients. */
  readonly customerLinks: readonly { readonly qb_id: string; readonly client_id: string }[];
  readonly customers: readonly Omit<QuickBooksCustomer, 'name_collision' | 'collision_existing_id'>[];
  readonly invoices: readonly (Omit<QuickBooksInvoice, 'tallowmere_client_name' | 'customer_not_linked'> & {
    readonly qb_customer_id: string;
  })[];
  readonly payments: readonly Omit<QuickBooksPayment, 'invoice_number' | 'invoice_not_imported'>[];
  readonly expenses: readonly QuickBooksExpense[];
  readonly billPayments: readonly QuickBooksExpense[];
}

export interface AccountingRecords {
  quickbooks: QuickBooksBooks[];
}
