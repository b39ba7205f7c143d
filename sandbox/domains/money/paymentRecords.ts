import type { ClientPayment, InvoicePayment } from '#core/records/invoice.ts';
import type { TimesheetPayment, TimesheetTransaction } from '#core/records/timesheetPayment.ts';
import type { SendRow } from './accountingRecords.ts';

export interface ClientPaymentRow extends Pick<
  ClientPayment,
  'id' | 'type' | 'check_no' | 'payment_date' | 'payment_note' | 'company_user_id' | 'created_at'
> {
  readonly company_id: number;
  readonly client_id: string | null;
  /** The whole sum, applied or not. */
  readonly amount: number;
  readonly fee: number | null;
}

export type InvoicePaymentRow = Omit<InvoicePayment, 'client' | 'invoice' | 'amount' | 'fee'> & {
  readonly amount: number;
  readonly fee: number | null;
};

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
  };

export interface PaymentRecords {
  /** Money from clients. */
  clientPayments: ClientPaymentRow[];
  /** What each invoice got of it. */
  invoicePayments: InvoicePaymentRow[];
  /** Money for workers. */
  workerPayments: WorkerPaymentRow[];
  workerTransactions: WorkerTransactionRow[];
}
