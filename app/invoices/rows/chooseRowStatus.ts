import type { EditableInvoice } from '#components/invoices/document/invoiceContext.ts';
import { changeStatus } from '#components/invoices/edits/changeStatus.ts';
import type { MoneyText } from '#components/presentation/useMoneyText.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import type { Invoice, InvoiceStatus } from '#core/records/invoice.ts';
import type { InvoiceRowSteps } from './useInvoiceColumns.tsx';

const WORDS = { done: 'Update status successfully.', failed: 'Failed to update status.' };

/** Gives an invoice of the list a status, also the one that it has, and leads on to its payment or a note. */
export async function chooseRowStatus(
  invoice: Invoice,
  status: InvoiceStatus,
  steps: InvoiceRowSteps,
  moneyText: MoneyText,
): Promise<void> {
  let known = invoice;
  const row: EditableInvoice = {
    content: { invoice },
    source: { number: invoice.invoice_id },
    mode: invoice.display_mode,
    newRows: [],
    isEdited: false,
    change() {}, // it shows no lines
    publish(changed) {
      const next = { ...known, ...changed };
      if (isEqualObject(next, known)) return; // only looked at
      known = next;
      steps.onUpdateItem({ ...changed, id: invoice.id });
    },
  };
  if (!(await changeStatus(row, status, WORDS, moneyText))) return;
  if (status === 'paid') steps.onOpenPaymentModal(known);
  else steps.onOpenNoteModal(known);
}
