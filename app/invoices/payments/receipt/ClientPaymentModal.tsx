import type { FunctionComponent } from 'react';
import type { ClientPayment } from '#core/records/invoice.ts';

interface ClientPaymentModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  /** None for a new one. */
  readonly payment: ClientPayment | undefined;
  /** Gets it as the server has it, each time it was saved. */
  readonly onSaved: (payment: ClientPayment) => void;
  /** Called when payments of invoices came, changed or went. */
  readonly onInvoicesChange: () => void;
}

/** Money received from a client, spread over invoices. */
export const ClientPaymentModal: FunctionComponent<ClientPaymentModalProps> = () => null;
