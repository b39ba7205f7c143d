import type { PaymentDetails } from '#core/services/workerPayments.ts';

interface TimesheetPaymentModalProps {
  readonly isOpen: boolean;
  /** Dollars to start from. */
  readonly pay_amount: number;
  /** A payment for timers, or one transaction of a payment that exists. */
  readonly mode?: 'create' | 'transaction';
  readonly onCreatePayment: (payment: PaymentDetails) => Promise<void>;
  readonly onClose: () => void;
}

/** Takes down how a worker is paid. */
export function TimesheetPaymentModal(_props: TimesheetPaymentModalProps) {
  return null;
}
