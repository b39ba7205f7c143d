import { ownRefusal } from '#core/api/ownRefusal.ts';
import { findEmailError } from '#core/lib/typedEmails.ts';
import type { InvoiceNumber } from '#core/records/invoice.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { updateClient } from '#core/services/clients.ts';
import { getInvoice, setInvoiceNote } from '#core/services/invoices.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import { saveTypedText } from '#core/session/saveTypedText.ts';
import { placeOf } from '#core/session/unsentKinds.ts';
import { invoiceEdits } from '../invoiceEdits.ts';

/** What owners write beside an invoice: of itself, and of its client. */
export type TextField = 'note' | 'invoice_notes' | 'accounting_email';

/** Where the last save failed. */
export const failedTexts = new Set<string>();

export const placeOfText = (number: InvoiceNumber, field: TextField) => placeOf('invoiceText', number, field);

/** Saves what is typed, unless somebody else has changed it meanwhile. Resolves to what the server says then. */
export function saveInvoiceText(number: InvoiceNumber, field: TextField): Promise<ServiceResult<{ text: string }>> {
  const place = placeOfText(number, field);
  return inOwnTurn(place, async () => {
    const newest = await getInvoice(number, false, new AbortController().signal); // not an older answer
    if (!newest.success) {
      failedTexts.add(place);
      return newest;
    }
    const { invoice, client } = newest;
    const answer = await saveTypedText(
      place,
      async () => ({ success: true, text: (field === 'note' ? invoice.note : client[field]) ?? '' }),
      async (text) => {
        if (field === 'note') return setInvoiceNote(invoice.id, text);
        const error = field === 'accounting_email' && findEmailError(text);
        return error ? ownRefusal(error) : updateClient(client.id, { [field]: text });
      },
    );
    if (answer.success && field === 'note') invoiceEdits.noteTaken(invoice.id, { note: answer.text });
    if (answer.success) failedTexts.delete(place);
    else failedTexts.add(place);
    return answer;
  });
}
