import { isRefused } from '#core/api/isRefused.ts';
import type { InvoiceLine, InvoiceNumber } from '#core/records/invoice.ts';
import { typedText } from '#core/session/typedText.ts';
import { placeOf } from '#core/session/unsentKinds.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import type { SteadyInvoice } from '../../document/invoiceContext.ts';
import { type InvoiceMode, loadInvoice } from '../../document/loadInvoice.ts';
import { changeLine } from './changeLine.ts';
import { lineText } from './lineText.ts';

/** Where the description of a line is kept while it is typed; none on the client's link. */
export const placeOfLine = (
  { source, mode }: Pick<SteadyInvoice, 'source' | 'mode'>,
  { id }: Pick<InvoiceLine, 'id'>,
) => ('number' in source ? placeOf('invoiceLine', source.number, mode, id) : undefined);

/** Saves a description whose page ended before that was done. What can't be saved any more is told. */
export async function saveLeftLine(
  place: string,
  number: InvoiceNumber,
  mode: InvoiceMode,
  lineId: string,
): Promise<void> {
  const source = { number };
  const loaded = await loadInvoice(source, mode);
  const typed = typedText.read(place);
  if (!typed) return; // another window has saved it
  const line = loaded.success && loaded.lines.find(({ id }) => String(id) === lineId);
  const answer = line
    ? await changeLine(
        { id: loaded.invoice.id, source, mode },
        line,
        { invoice_notes: typed.text.trim() },
        { replaced: { from: typed.from ?? '', read: lineText } },
      )
    : loaded;
  if (!answer) return typedText.settle(place, typed.text, typed.text); // what was typed since then stays
  if (!answer.success && !isRefused(answer)) return;
  typedText.forget(place);
  toastError(`A line of invoice ${number} has changed meanwhile. You wrote there: “${typed.text}”`, {
    autoClose: false,
  });
}
