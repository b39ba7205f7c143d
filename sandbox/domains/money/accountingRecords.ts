import type {
  AccountBalance,
  QuickBooksCustomer,
  QuickBooksExpense,
  QuickBooksInvoice,
  QuickBooksPayment,
} from '#core/records/accounting.ts';
import type { CoinbaseAccount, MatchedSend, UnmatchedSend } from '#core/records/coinbase.ts';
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

/** Money that left an account. */
export type SendRow = UnmatchedSend &
  Pick<MatchedSend, 'tx_hash'> & {
    readonly account_id: CoinbaseAccount['id'];
    readonly usd_value: number;
    readonly created_at: string;
    readonly to_address: string;
  };

/** What a company has at Coinbase. It is all there while the company isn't connected, too. */
export interface CoinbaseWallet {
  readonly company_id: number;
  readonly label: string | null;
  /** The chosen one. */
  readonly account_id: CoinbaseAccount['id'] | null;
  /** None while disconnected. */
  readonly connected_at: string | null;
  readonly accounts: readonly CoinbaseAccount[];
  readonly sends: readonly SendRow[];
}

export interface AccountingRecords {
  quickbooks: QuickBooksBooks[];
  coinbase: CoinbaseWallet[];
  payoutAddresses: { company_user_id: number; label: string; address: string }[];
}
