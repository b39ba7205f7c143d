import type { ReactNode } from 'react';
import type { TimesheetPayment, TimesheetTransaction } from '#core/records/timesheetPayment.ts';
import type { WideLine } from '#ui/lists/DataTable.tsx';

export interface PaymentLine {
  readonly id: TimesheetPayment['id'];
  readonly payment: TimesheetPayment;
  /** Whether its transactions stand below it. */
  readonly isExpanded: boolean;
  /** Whether it is being corrected. */
  readonly stays: boolean;
}

export interface TransactionLine {
  readonly id: string;
  readonly payment: TimesheetPayment;
  readonly transaction: TimesheetTransaction;
  readonly stays?: undefined;
}

interface Shown {
  /** The payments whose transactions are listed. */
  readonly expanded: ReadonlySet<TimesheetPayment['id']>;
  /** The one that is being corrected, and what has to be said of it. */
  readonly edited: TimesheetPayment['id'] | undefined;
  readonly notice: ReactNode;
}

/** The newest payment first and those without a day last, each above its transactions. */
export function paymentLines(payments: readonly TimesheetPayment[], { expanded, edited, notice }: Shown) {
  const newestFirst = payments.toSorted((one, other) => (other.payed_at ?? '').localeCompare(one.payed_at ?? ''));
  return newestFirst.flatMap((payment): (PaymentLine | TransactionLine | WideLine)[] => {
    const { id, timesheet_payments: transactions } = payment;
    const isExpanded = expanded.has(id);
    const isEdited = id === edited;
    return [
      { id, payment, isExpanded, stays: isEdited },
      ...(isEdited && notice ? [{ id: `notice ${id}`, wide: notice, className: 'bg-primary-tint' }] : []),
      ...(isExpanded
        ? transactions.map((transaction) => ({ id: `part ${transaction.id}`, payment, transaction }))
        : []),
      ...(isExpanded && transactions.length === 0 ? [{ ...NO_TRANSACTIONS, id: `none ${id}` }] : []),
    ];
  });
}

const NO_TRANSACTIONS = { wide: 'No transactions recorded yet.', className: 'bg-canvas text-ink-3 md:pl-13' };
