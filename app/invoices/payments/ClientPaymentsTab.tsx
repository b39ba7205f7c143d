import type { FunctionComponent } from 'react';
interface ClientPaymentsTabProps {
  /** It stays while another tab is in view. */
  readonly isShown: boolean;
  /** Called when payments of invoices came, changed or went. */
  readonly onInvoicesChange: () => void;
}

/** The money that clients have paid, and which invoices it went to. */
export const ClientPaymentsTab: FunctionComponent<ClientPaymentsTabProps> = () => null;
