import type { TimesheetPayment } from '#core/records/timesheetPayment.ts';

interface PayablePaymentsTabProps {
  readonly onShowTimersByPaymentId: (id: TimesheetPayment['id']) => void;
}

/** The payments to workers that the page has loaded. */
export function PayablePaymentsTab(_props: PayablePaymentsTabProps) {
  return null;
}
