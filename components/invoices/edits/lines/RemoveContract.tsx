/*
 * Asks, then takes a contract's price and all its lines off the invoice through removeContract.
 * The lines vanish at once and come back with a toast if the server refuses.
 */
import { X } from 'lucide-react';
import type { ContractLines } from '#core/lib/invoices/groupLines.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { useSteadyInvoice } from '../../document/invoiceContext.ts';
import { removeContract } from './changeLine.ts';

interface RemoveContractProps {
  /**
   * Needs at least one line: the request is sent under the id of the first.
   */
  readonly group: ContractLines<InvoiceLine>;
  readonly name: string;
}

/** Takes a contract off the invoice that bills its price. */
export function RemoveContract({ group, name }: RemoveContractProps) {
  const invoice = useSteadyInvoice();
  const remove = async () => {
    const isMeant = await confirmed({
      title: `Remove “${name}”?`,
      message: 'Its price and its time are taken off this invoice. They are not deleted, and wait for another one.',
      confirmLabel: 'Remove',
      danger: false,
    });
    // False when the person declines, undefined when it worked; neither raises a toast.
    const failure = isMeant && (await removeContract(invoice, group));
    if (failure) toastFailure(failure, "Couldn't remove the contract. Try again.");
  };
  return <IconButton Icon={X} label="Remove from invoice" subject={name} onClick={() => void remove()} />;
}
