import type { ReactNode } from 'react';

/** The state of an invoice at a glance, with what owners note of it. */
export function InvoiceStatusBar({ modeSwitch }: { readonly modeSwitch?: ReactNode }) {
  return <div className="no-print">{modeSwitch}</div>;
}
