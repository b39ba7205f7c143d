/*
 * Takes a status change from the question before voiding to the toast at the end. `changeInvoice`
 * does the saving; its failure, or the lack of one, decides which toast appears and what the
 * caller gets. Declining to void gives false before anything is sent.
 */
import type { Invoice, InvoiceStatus } from '#core/records/invoice.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import type { MoneyText } from '../../presentation/useMoneyText.ts';
import { askToVoid } from '../askToVoid.ts';
import type { EditableInvoice } from '../document/invoiceContext.ts';
import { type AgreedTotal, changeInvoice } from './changeInvoice.ts';
import { statusLook } from './statuses.ts';
import { toastUndoableChange } from './toastUndoableChange.ts';

interface Words {
  readonly done: string;
  readonly failed: string;
}

/** Gives an invoice a status, with "Undo", and tells how it went. Resolves to whether the invoice has it now. */
export async function changeStatus(
  invoice: EditableInvoice,
  status: InvoiceStatus,
  { done, failed }: Words,
  moneyText: MoneyText,
): Promise<boolean> {
  const { status: former } = invoice.content.invoice;
  const isNew = status !== former;
  if (isNew && status === 'voided' && !(await askToVoid(invoice.content.invoice, moneyText))) return false;
  // With "open" on the screen and "paid" picked, a stored "sent" is refused and comes back as
  // `presentValue`. A stored "open" or "paid" lets the change through.
  const replaced = { from: former, read: (now: Invoice) => now.status };
  // Filled only where the invoice starts to follow its lines and these come to another total. Undo
  // then sends the agreed total along with the former status, which keeps `changeInvoice` from
  // putting the lines' total in its place.
  let agreed: AgreedTotal | undefined;
  const failure = await changeInvoice(invoice, { status }, { replaced, onTotalLost: (lost) => (agreed = lost) });
  const present = failure?.presentValue as string | undefined;
  if (present) toastError(`Somebody else has made this invoice “${statusLook(present).label}” meanwhile.`);
  else if (failure) toastFailure(failure, failed);
  else if (!isNew) toastSuccess(done);
  else toastUndoableChange(invoice, done, { status }, (now) => changeInvoice(now, { status: former, ...agreed }));
  return !failure;
}
