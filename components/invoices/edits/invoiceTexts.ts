/*
 * Saves the texts that owners type beside an invoice, and picks up those that never reached the
 * server. Each text has a place, a key made of the invoice number and the field, under which it is
 * typed, saved and noted in `failed`. `saveLeftTexts` goes through the unsent places, turns each
 * into a save by its kind, and lets `failed` decide how to run it.
 */
import type { InvoiceNumber } from '#core/records/invoice.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { updateClient } from '#core/services/clients.ts';
import { getInvoice, setInvoiceNote } from '#core/services/invoices.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import { saveTypedText } from '#core/session/saveTypedText.ts';
import { sendLeftText } from '#core/session/textLocks.ts';
import { typedText } from '#core/session/typedText.ts';
import { partsAt, placeOf } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import type { InvoiceMode } from '../document/loadInvoice.ts';
import { invoiceEdits } from '../invoiceEdits.ts';
import { reloadOpen } from './openInvoices.ts';
import { saveLeftLine } from './saveLeftLine.ts';

/** What owners write beside an invoice: of itself, and of its client. */
export type TextField = 'note' | 'invoice_notes' | 'accounting_email';

/** Where the last save failed. */
const failed = new Set<string>();

export const placeOfText = (number: InvoiceNumber, field: TextField) => placeOf('invoiceText', number, field);

/** Saves what is typed, unless somebody else has changed it meanwhile. Resolves to what the server says then. */
export function saveInvoiceText(number: InvoiceNumber, field: TextField): Promise<ServiceResult<{ text: string }>> {
  const place = placeOfText(number, field);
  return inOwnTurn(place, async () => {
    const newest = await getInvoice(number, false, new AbortController().signal); // not an older answer
    if (!newest.success) {
      failed.add(place);
      return newest;
    }
    const { invoice, client } = newest;
    // The first function gives the stored text to compare with, where null counts as empty; the
    // second writes. Only `note` belongs to the invoice, the other two fields to its client.
    const answer = await saveTypedText(
      place,
      async () => ({ success: true, text: (field === 'note' ? invoice.note : client[field]) ?? '' }),
      (text) => (field === 'note' ? setInvoiceNote(invoice.id, text) : updateClient(client.id, { [field]: text })),
    );
    // The client's fields are no part of the invoice record, so only a note is passed on to its
    // edits.
    if (answer.success && field === 'note') invoiceEdits.noteTaken(invoice.id, { note: answer.text });
    if (answer.success) failed.delete(place);
    else failed.add(place);
    return answer;
  });
}

/** Saves what did not get to the server and is not being typed any more. */
export async function saveLeftTexts(isLeaving: boolean): Promise<void> {
  // Unsent texts can be of other kinds as well; `saveOf` gives nothing for those and they are left
  // alone.
  const saves = [...unsentTexts.now().keys()].map(async (place) => {
    const save = saveOf(place);
    if (!save) return;
    // A page that is being left, or a text whose last save failed, goes straight to the save. Only
    // `saveInvoiceText` adds to `failed`, so left lines take the other way unless the page is
    // being left.
    if (isLeaving || failed.has(place)) await save();
    else await sendLeftText(place, save);
  });
  await Promise.all(saves);
}

/**
 * Tries the place as an invoice text, then as an invoice line. The parts come back in the order in
 * which the save functions take them.
 */
function saveOf(place: string): (() => Promise<void>) | undefined {
  const text = partsAt('invoiceText', place) as readonly [InvoiceNumber, TextField] | undefined;
  if (text) return () => saveLeft(place, ...text);
  const line = partsAt('invoiceLine', place) as readonly [InvoiceNumber, InvoiceMode, string] | undefined;
  return line && (() => saveLeftLine(place, ...line));
}

async function saveLeft(place: string, number: InvoiceNumber, field: TextField): Promise<void> {
  // Read before the save, because the message at the end needs the words after the place is
  // forgotten.
  const words = typedText.read(place)?.text.trim();
  const answer = await saveInvoiceText(number, field);
  if (answer.success) return reloadOpen(number);
  // After any other failure the text isn't forgotten here, and its place stays in `failed` for the
  // next round. A 404 would only repeat itself, so there the text is dropped and shown once, in a
  // toast that stays open.
  if (answer.status !== 404) return;
  typedText.forget(place);
  // The words stand nowhere else any more.
  if (words) toastError(`Invoice ${number} is gone. You wrote there: “${words}”`, { autoClose: false });
}
