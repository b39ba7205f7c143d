import type {
  AccountBalance,
  ExpenseMappings,
  QuickBooksCustomer,
  QuickBooksExpense,
  QuickBooksInvoice,
  QuickBooksPayment,
} from '#core/records/accounting.ts';
import type { PaymentMethod } from '#core/records/invoice.ts';

/** A company's books in QuickBooks. What came from there stays in them. */
export interface QuickBooksBooks {
  readonly company_id: number;
  readonly realm_id: string;
  /** None while disconnected. */
  readonly connected_at: string | null;
  readonly balances_synced_at: string | null;
  readonly accounts: readonly AccountBalance[];
  /** Ids of the accounts whose balances were pulled then. */
  readonly pulledAccounts: readonly string[];
  readonly mappings: ExpenseMappings;
  /** What was written back onto imported charges. */
  readonly pushed: readonly PushedExpense[];
  /** Customers that became clients, also of clients that were deleted since. */
  readonly customerLinks: readonly { readonly qb_id: string; readonly client_id: string }[];
  /** Every invoice and payment that ever came here: those that were deleted since don't come back by themselves. */
  readonly imported: readonly string[];
  readonly customers: readonly BookedCustomer[];
  readonly invoices: readonly BookedInvoice[];
  readonly payments: readonly BookedPayment[];
  readonly expenses: readonly BookedExpense[];
  readonly billPayments: readonly BookedExpense[];
  /** What is no expense to import, by the name that QuickBooks has for its kind. */
  readonly otherTransactions: Readonly<Record<'Check' | 'Bill' | 'JournalEntry', readonly BookedExpense[]>>;
}

export type BookedCustomer = Omit<QuickBooksCustomer, 'name_collision' | 'collision_existing_id'>;

/** Grows with each change of a record in QuickBooks. */
interface Versioned {
  readonly version: number;
}

export interface BookedInvoice
  extends Omit<QuickBooksInvoice, 'tallowmere_client_name' | 'customer_not_linked' | 'same_number'>, Versioned {
  readonly qb_customer_id: string;
  readonly due_date: string | null;
  readonly lines: readonly { readonly description: string; readonly amount: number }[];
}

/** What a payment paid of one invoice, or of none. */
export interface BookedPayment
  extends Omit<QuickBooksPayment, 'qb_invoice_id' | 'invoice_number' | 'invoice_not_imported'>, Versioned {
  readonly qb_invoice_id: string | null;
  readonly type: PaymentMethod;
}

/** Money that went out. */
export interface BookedExpense extends Omit<QuickBooksExpense, 'deleted_here'>, Versioned {
  /** The name of the account that it counts in. */
  readonly category: string | null;
  /** The bank account or card that paid. */
  readonly source_account: string | null;
  readonly doc_number: string | null;
}

interface PushedExpense {
  readonly qb_id: string;
  readonly account_id: string;
  readonly customer_id: string | null;
}

/** A page on which somebody may let us into their QuickBooks, once. */
interface QuickBooksSignIn {
  readonly token: string;
  readonly company_id: number;
  /** Origin of the page that asked for it, which is told of the connection. */
  readonly asked_from: string | null;
}

export interface BookRecords {
  quickbooks: QuickBooksBooks[];
  quickbooksSignIns: QuickBooksSignIn[];
}
