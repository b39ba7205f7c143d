import type { FunctionComponent } from 'react';
interface InvoiceGraphTabProps {
  /** The page's tab in view: "graph" is this one. */
  readonly viewMode: string;
}

/** Costs, billed work and profit, month by month. */
export const InvoiceGraphTab: FunctionComponent<InvoiceGraphTabProps> = () => null;
