import { X } from 'lucide-react';
import type { InvoiceLine } from '#core/records/invoice.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { useSteadyInvoice } from '../../document/invoiceContext.ts';
import { askToRemove } from './askToRemove.ts';
import { removeLine } from './changeLine.ts';
import { lineSubject } from './lineSubject.ts';

/** Takes a line off the invoice. */
export function RemoveLine({ line }: { readonly line: InvoiceLine }) {
  const invoice = useSteadyInvoice();
  const remove = async () => {
    if (!(await askToRemove(lineSubject(line, invoice)))) return;
    const failure = await removeLine(invoice, line);
    if (failure) toastFailure(failure, "Couldn't remove the entry. Try again.");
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
