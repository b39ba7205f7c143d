import type { PaymentMethod } from './invoice.ts';
import { amount, list, neededNumber, Reader, record } from './record.ts';

/** What a worker is owed for reviewed time, and the transactions that paid it. */
export interface TimesheetPayment {
  readonly id: number;
  readonly type: PaymentMethod | null;
  readonly check_no: string | null;
  readonly amount: number | null;
  /** Still owed. */
  readonly left_amount: number | null;
  readonly fee: number | null;
  /** "YYYY-MM-DD". */
  readonly payed_at: string | null;
  readonly status: 'PAID' | 'UNPAID';
  readonly company_user_id: number;
  readonly paid_by_company_user_id: number | null;
  readonly created_at: string;
  readonly timesheet_payments: readonly TimesheetTransaction[];
}

export interface TimesheetTransaction {
  readonly id: number;
  readonly type: PaymentMethod | null;
  /** Number of the check, or the transaction's id. */
  readonly check_no: string | null;
  readonly amount: number | null;
  readonly fee: number | null;
  readonly paid_at: string | null;
  readonly paid_by_company_user_id: number | null;
  readonly created_at: string;
}

const timesheetTransaction = record<TimesheetTransaction>({ id: neededNumber, amount, fee: amount, created_at: '' });

/** Whatever isn't paid is owed, also without a status. */
const paidStatus = new Reader<TimesheetPayment['status']>((sent) => (sent === 'PAID' ? 'PAID' : 'UNPAID'));

export const timesheetPayment = record<TimesheetPayment>({
  id: neededNumber,
  amount,
  left_amount: amount,
  fee: amount,
  status: paidStatus,
  company_user_id: 0,
  created_at: '',
  timesheet_payments: list(timesheetTransaction),
});
