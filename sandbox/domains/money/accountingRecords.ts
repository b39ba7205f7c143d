import type {
  AccountBalance,
  CoinbaseAccount,
  CoinbaseSend,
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
  connected_at: string | null;
  balances_synced_at: string | null;
  readonly accounts: AccountBalance[];
  /** Ids of accounts. */
  mappings: Partial<Record<ExpenseKind, string>>;
  /** Customers that became clients. */
  readonly customerLinks: { qb_id: string; client_id: string }[];
  readonly customers: Omit<QuickBooksCustomer, 'name_collision' | 'collision_existing_id'>[];
  readonly invoices: (Omit<QuickBooksInvoice, 'tallowmere_client_name' | 'customer_not_linked'> & {
    qb_customer_id: string;
  })[];
  readonly payments: Omit<QuickBooksPayment, 'invoice_number' | 'invoice_not_imported'>[];
  readonly expenses: QuickBooksExpense[];
  readonly billPayments: QuickBooksExpense[];
}

/** A company's Coinbase account and the money that left it. */
export interface CoinbaseWallet {
  readonly company_id: number;
  readonly label: string | null;
  account_id: string | null;
  connected_at: string | null;
  readonly accounts: CoinbaseAccount[];
  readonly sends: (CoinbaseSend & {
    to_address: string;
    tx_hash: string | null;
    note: string | null;
    /** The worker payment that it was recorded as. */
    payment_id: number | null;
  })[];
}

export interface AccountingRecords {
  quickbooks: QuickBooksBooks[];
  coinbase: CoinbaseWallet[];
  payoutAddresses: { company_user_id: number; label: string; address: string }[];
}
