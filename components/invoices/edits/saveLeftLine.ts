/*
 * Saves the kept description of one invoice line and settles what becomes of the draft. Within the
 * turn of its place, it loads the invoice, finds the line and has the typed text saved against the
 * text loaded there. Afterwards the open documents reload, and a draft that is still kept either
 * waits for another try or is dropped and shown to the user.
 */
import { isUnanswered } from '#core/api/isUnanswered.ts';
import type { InvoiceLine, InvoiceNumber } from '#core/records/invoice.ts';
import { saveInvoiceTimer } from '#core/services/invoiceTimers.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import { saveTypedText } from '#core/session/saveTypedText.ts';
import { typedText } from '#core/session/typedText.ts';
import { placeOf } from '#core/session/unsentKinds.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import type { SteadyInvoice } from '../document/invoiceContext.ts';
import { isTaskLine } from '../document/isTaskLine.ts';
import { type InvoiceMode, loadInvoice } from '../document/loadInvoice.ts';
import { lineEdits } from '../invoiceEdits.ts';
import { lineText } from './lineText.ts';
import { reloadOpen } from './openInvoices.ts';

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
  line_id: string,
): Promise<void> {
  const id = Number(line_id);
  const answer = await inOwnTurn(place, async () => {
    const loaded = await loadInvoice({ number }, mode);
    const line = loaded.success && loaded.lines.find((one) => one.id === id);
    // A line missing from a loaded invoice gives a successful answer without saving, so the draft
    // is still there below and gets told.
    if (!line) return loaded;
    const save = async (invoice_notes: string) => {
      const saved = await saveInvoiceTimer(id, { invoice_notes, ...(isTaskLine(line) && { is_task: true }) });
      // The document may be loading.
      const withText = (one: InvoiceLine) => (one.id === id ? { ...one, invoice_notes } : one);
      if (saved.success) lineEdits.noteTaken(loaded.invoice.id, ({ lines }) => ({ lines: lines.map(withText) }));
      return saved;
    };
    return saveTypedText(place, async () => ({ success: true, text: lineText(line) }), save);
  });
  reloadOpen(number);
  // Without an answer or a valid session the draft stays in place, so that a later try can still
  // send it.
  if (!answer.success && (isUnanswered(answer) || answer.signedOut || answer.authExpired)) return;
  const left = typedText.read(place)?.text;
  if (left === undefined) return;
  // From here on the message holds the only copy handled here, so it doesn't close by itself.
  typedText.forget(place);
  toastError(`A line of invoice ${number} has changed meanwhile. You wrote there: “${left}”`, { autoClose: false });
}
