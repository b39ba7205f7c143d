/*
 * Asks, then hands a line to takeOff, telling both whether it began as a new row in this document.
 */
import { X } from 'lucide-react';
import type { InvoiceLine } from '#core/records/invoice.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { useSteadyInvoice } from '../../document/invoiceContext.ts';
import { askToRemove } from './askToRemove.ts';
import { lineSubject } from './lineSubject.ts';
import { takeOff } from './takeOff.ts';

/** Takes a line off the invoice. */
export function RemoveLine({ line }: { readonly line: InvoiceLine }) {
  const invoice = useSteadyInvoice();
  const remove = async () => {
    // Looked up at the click, not at render, as items may have joined since. Without an open
    // document the line counts as not its own.
    const isOwn = invoice.latest()?.ownItems.has(line.id) ?? false;
    if (await askToRemove(lineSubject(line, invoice), isOwn)) await takeOff(invoice, line, isOwn);
  };
  return (
    <IconButton
      Icon={X}
      label="Remove from invoice"
      subject={lineSubject(line, invoice)}
      onClick={() => void remove()}
    />
  );
}
