import type {
  AccountBalance,
  ExpenseMappings,
  QuickBooksCustomer,
  QuickBooksExpense,
  QuickBooksInvoice,
  QuickBooksPayment,
} from '#core/records/accounting.ts';

/** A company's books in QuickBooks, with all that waits there to be imported. */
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

interface PushedExpense {
  readonly qb_id: string;
  readonly account_id: string;
  readonly customer_id: string | null;
}

/** A page on which somebody may let us into their QuickBooks, once. */
export interface QuickBooksSignIn {
  readonly token: string;
  readonly company_id: number;
  /** Origin of the page that asked for it, which is told of the connection. */
  readonly asked_from: string | null;
}

export interface AccountingRecords {
  quickbooks: QuickBooksBooks[];
  quickbooksSignIns: QuickBooksSignIn[];
}
