import type { ReactNode } from 'react';
import type { TimesheetPayment } from '#core/records/timesheetPayment.ts';

interface PayablePaymentsTabProps {
  /** Draw the tab from the page's opening on: it keeps what is typed there while another one is in view. */
  readonly isShown: boolean;
  /** While a list is awaited that takes the place of the present one. */
  readonly isLoading: boolean;
  /** A `FailureNotice`. */
  readonly failure?: ReactNode;
  readonly onShowTimersByPaymentId: (id: TimesheetPayment['id']) => void;
}

/** The payments to workers that the page has loaded. */
export function PayablePaymentsTab(_props: PayablePaymentsTabProps) {
  return null;
}
