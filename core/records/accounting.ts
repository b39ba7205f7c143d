import type { ExpenseKind } from './expense.ts';
import {
  amount,
  byKey,
  day,
  list,
  Maybe,
  maybe,
  neededFlag,
  neededNumber,
  neededText,
  Reader,
  record,
  text,
} from './record.ts';

export interface QuickBooksStatus {
  readonly connected: boolean;
  /** Id of the company in QuickBooks. */
  readonly realm_id: string | null;
  readonly connected_at: string | null;
}

/** An account of the company's books in QuickBooks. */
export interface QuickBooksAccount {
  readonly id: string;
  readonly name: string;
  /** With the accounts above it, "Parent:Name". */
  readonly fully_qualified_name: string | null;
  readonly type: string;
}

/** An account with its money, as the last pull of the balances found it. */
export interface AccountBalance {
  readonly id: string;
  readonly name: string;
  readonly parent_id: string | null;
  readonly account_type: string;
  readonly account_sub_type: string | null;
  readonly display_balance: number | null;
}

/** Balances by type of account, in the order to be shown. */
export interface AccountBalanceGroup {
  readonly account_type: string;
  readonly subtotal: number | null;
  readonly accounts: readonly AccountBalance[];
}

export interface AccountBalanceSummary {
  readonly cash_on_hand: number | null;
  readonly credit_card_debt: number | null;
  readonly accounts_receivable: number | null;
  readonly accounts_payable: number | null;
  /** Cash on hand less the debt on credit cards. */
  readonly net_liquid: number | null;
}

/** What a sync did with one kind of record. */
export interface SyncPhase {
  readonly created?: number;
  /** Customers that became one with a client. */
  readonly linked?: number;
  readonly skipped_no_customer?: number;
  readonly skipped_no_invoice?: number;
  /** Invoices whose number another one has here. */
  readonly skipped_same_number?: number;
  /** Why this kind failed. */
  readonly error?: string;
}

/** What a search for a transaction found among one kind of QuickBooks records. */
export interface TransactionSearch {
  /** How many it looked at. */
  readonly scanned?: number;
  readonly matches: readonly FoundTransaction[];
  readonly error?: string;
}

interface FoundTransaction {
  readonly qb_id: string;
  readonly date: string;
  readonly amount: number | null;
  readonly vendor: string | null;
  readonly source_account: string | null;
  readonly doc_number: string | null;
}

/** The account in which QuickBooks books expenses of a kind. Transfers have none. */
export type ExpenseMappings = Readonly<
  Partial<Record<Exclude<ExpenseKind, 'transfer'>, Pick<QuickBooksAccount, 'id' | 'name'>>>
>;

/** A customer in QuickBooks that is no client yet. */
export interface QuickBooksCustomer {
  readonly qb_id: string;
  readonly name: string;
  readonly email: string | null;
  readonly phone: string | null;
  readonly address1: string | null;
  readonly city: string | null;
  readonly state: string | null;
  readonly zip: string | null;
  readonly country: string | null;
  readonly note: string | null;
  readonly url: string | null;
  /** A client of this name exists already. */
  readonly name_collision: boolean;
  readonly collision_existing_id: string | null;
}

export interface QuickBooksInvoice {
  readonly qb_id: string;
  readonly invoice_number: string | null;
  readonly date: string;
  readonly tallowmere_client_name: string | null;
  readonly qb_customer_name: string;
  readonly total: number | null;
  readonly status: string;
  /** Its customer has to be imported first. */
  readonly customer_not_linked: boolean;
  /** Another invoice, which has its number here. */
  readonly same_number?: SameNumber | null;
}

interface SameNumber {
  readonly client_name: string | null;
  /** What the client pays. */
  readonly total: number | null;
  readonly status: string;
}

/** What a payment paid of one invoice: the two ids together name it. */
export interface QuickBooksPayment {
  readonly qb_payment_id: string;
  readonly qb_invoice_id: string;
  readonly date: string;
  readonly invoice_number: string | null;
  readonly amount: number | null;
  readonly type: string;
  readonly check_no: string | null;
  /** Its invoice has to be imported first. */
  readonly invoice_not_imported: boolean;
}

/** A charge, or a payment of a vendor's bill. */
export interface QuickBooksExpense {
  readonly qb_id: string;
  readonly date: string;
  readonly vendor: string | null;
  readonly note: string | null;
  readonly amount: number | null;
  /** It was here, and somebody has deleted it. */
  readonly deleted_here?: boolean;
}

/** A day as QuickBooks writes it, without the time that some answers add. */
const bookedDay = new Reader((...sent) => day.read(...sent) ?? text.read(...sent), '');

/** Why something failed. What is no text still says that it did. */
const failure = new Maybe((sent, ...place) =>
  sent ? (text.read(sent, ...place) ?? 'QuickBooks gave no reason.') : undefined,
);

export const quickBooksStatus = record<QuickBooksStatus>({ connected: false });

export const quickBooksAccount = record<QuickBooksAccount>({ id: neededText, name: '', type: '' });

export const accountBalanceGroup = record<AccountBalanceGroup>({
  account_type: '',
  subtotal: amount,
  accounts: list(record<AccountBalance>({ id: neededText, name: '', account_type: '', display_balance: amount })),
});

export const accountBalanceSummary = record<AccountBalanceSummary>({
  cash_on_hand: amount,
  credit_card_debt: amount,
  accounts_receivable: amount,
  accounts_payable: amount,
  net_liquid: amount,
});

const count = maybe(neededNumber);

export const syncPhase = record<SyncPhase>({
  created: count,
  linked: count,
  skipped_no_customer: count,
  skipped_no_invoice: count,
  skipped_same_number: count,
  error: failure,
});

export const transactionSearch = record<TransactionSearch>({
  matches: list(record<FoundTransaction>({ qb_id: neededText, date: bookedDay, amount })),
  error: failure,
});

export const expenseMappings: Reader<ExpenseMappings> = byKey(
  record<Pick<QuickBooksAccount, 'id' | 'name'>>({ id: neededText, name: '' }),
);

export const quickBooksCustomer = record<QuickBooksCustomer>({
  qb_id: neededText,
  name: '',
  email: text,
  phone: text,
  name_collision: false,
});

export const quickBooksInvoice = record<QuickBooksInvoice>({
  qb_id: neededText,
  date: bookedDay,
  qb_customer_name: '',
  total: amount,
  status: '',
  customer_not_linked: false,
  same_number: maybe(record<SameNumber>({ total: amount, status: '' })),
});

export const quickBooksPayment = record<QuickBooksPayment>({
  qb_payment_id: neededText,
  qb_invoice_id: neededText,
  date: bookedDay,
  amount,
  type: '',
  invoice_not_imported: false,
});

export const quickBooksExpense = record<QuickBooksExpense>({
  qb_id: neededText,
  date: bookedDay,
  amount,
  deleted_here: maybe(neededFlag),
});
