import type { FunctionComponent } from 'react';
interface InvoiceSummaryTabProps {
  /** It stays while another tab is in view. */
  readonly isShown: boolean;
}

/** What each client was billed, and what of it is paid. */
export const InvoiceSummaryTab: FunctionComponent<InvoiceSummaryTabProps> = () => null;
