import type { CoinbaseAccount, MatchedSend, UnmatchedSend } from '#core/records/coinbase.ts';
import type { TimesheetPayment, TimesheetTransaction } from '#core/records/timesheetPayment.ts';

/** Deleted ones stay, so that no id is given again: some page may still hold it. */
interface Recorded {
  readonly amount: number;
  readonly fee: number;
  /** What its owner wrote about it. */
  readonly detail: string | null;
  readonly deleted_at: string | null;
}

export type WorkerPaymentRow = Omit<TimesheetPayment, 'timesheet_payments'> &
  Recorded & {
    readonly left_amount: number;
  };

/** A part of a payment that was sent by itself. What was written down as paid at once has none. */
export type WorkerTransactionRow = TimesheetTransaction &
  Recorded & {
    readonly payment_id: number;
    /** The send from Coinbase that it is, or a part of; what people write down has none. */
    readonly coinbase_tx_id?: SendRow['coinbase_tx_id'];
    /** Dollars of it that nobody owed. They count as a part of the payment, as long as they are on record as sent. */
    readonly overpaid?: number;
  };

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

export interface PayRecords {
  workerPayments: WorkerPaymentRow[];
  workerTransactions: WorkerTransactionRow[];
  coinbase: CoinbaseWallet[];
  payoutAddresses: { company_user_id: number; label: string; address: string }[];
}
