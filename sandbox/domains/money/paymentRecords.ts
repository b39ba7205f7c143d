import type { ClientPayment, InvoicePayment } from '#core/records/invoice.ts';
import type { TimesheetPayment, TimesheetTransaction } from '#core/records/timesheetPayment.ts';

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

export interface WorkerPaymentRow extends Omit<TimesheetPayment, 'timesheet_payments'> {
  readonly amount: number;
  readonly left_amount: number;
}

export interface WorkerTransactionRow extends TimesheetTransaction {
  readonly payment_id: number;
  readonly amount: number;
}

export interface PaymentRecords {
  /** Money from clients. */
  clientPayments: ClientPaymentRow[];
  /** What each invoice got of it. */
  invoicePayments: InvoicePaymentRow[];
  /** Money for workers. */
  workerPayments: WorkerPaymentRow[];
  workerTransactions: WorkerTransactionRow[];
}
