/*
 * Declares the type of a payable row with its payments nested inside, and reads or converts
 * nothing itself.
 */
import type { PaymentMethod } from './invoice.ts';

/** What a worker is owed for reviewed time, and the transactions that paid it. */
export interface TimesheetPayment {
  readonly id: number;
  readonly type: PaymentMethod | null;
  readonly check_no: string | null;
  readonly amount: number;
  readonly left_amount: number;
  readonly fee: number | null;
  readonly payed_at: string | null;
  readonly status: 'PAID' | 'UNPAID';
  readonly company_user_id: number;
  readonly paid_by_company_user_id: number | null;
  readonly created_at: string;
  /**
   * `type`, `paid_by_company_user_id` and `paid_at` are never null here, while the outer row
   * allows null for its own type, payer and `payed_at`.
   */
  readonly timesheet_payments: readonly {
    readonly id: number;
    readonly type: PaymentMethod;
    readonly check_no: string | null;
    readonly amount: number;
    readonly fee: number | null;
    readonly paid_at: string;
    readonly paid_by_company_user_id: number;
    readonly created_at: string;
  }[];
}
