import { isStillThere } from '#core/api/isStillThere.ts';
import { repeatable } from '#core/api/repeatable.ts';
import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import { deleteInvoiceableItem } from '#core/services/invoiceableItems.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import type { SteadyInvoice } from '../../document/invoiceContext.ts';
import { removeLine } from './changeLine.ts';

/** Takes a line off its invoice. `isOwn` for a new row of the open document: it is deleted, or another invoice would bill it. */
export async function takeOff(invoice: SteadyInvoice, line: Pick<InvoiceLine, 'id'>, isOwn: boolean): Promise<void> {
  const failure = await removeLine(invoice, line);
  if (failure) {
    void invoice.latest()?.reload(); // a new row may not be among its lines yet
    return toastFailure(failure, "Couldn't remove the entry. Try again.");
  }
  if (!isOwn) return;
  const answer = await holdWindowFor(repeatable(() => deleteInvoiceableItem(line.id)));
  if (isStillThere(answer)) toastFailure(answer, "Couldn't delete the row. It waits for another invoice.");
}
