/*
 * Goes through the unsent texts and sends those that belong to an invoice or to one of its lines.
 * The place of each text decides which saver gets it, and the saves run side by side.
 */
import type { InvoiceNumber } from '#core/records/invoice.ts';
import { sendLeftText } from '#core/session/textLocks.ts';
import { typedText } from '#core/session/typedText.ts';
import { partsAt } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import type { InvoiceMode } from '../document/loadInvoice.ts';
import { saveLeftLine } from './lines/saveLeftLine.ts';
import { reloadOpen } from './openInvoices.ts';
import { failedTexts, saveInvoiceText, type TextField } from './saveInvoiceText.ts';

/** Saves what did not get to the server and is not being typed any more. */
export async function saveLeftTexts(isLeaving: boolean): Promise<void> {
  // The keys are copied first, since a save may forget its place while others are still running.
  const saves = [...unsentTexts.now().keys()].map(async (place) => {
    const save = saveOf(place);
    if (!save) return;
    // Only invoice texts are entered in the failed set; a line goes this direct way just when the
    // page is being left.
    if (isLeaving || failedTexts.has(place)) await save();
    else await sendLeftText(place, save);
  });
  await Promise.all(saves);
}

/**
 * A place of neither kind gives undefined, and the caller skips it.
 */
function saveOf(place: string): (() => Promise<void>) | undefined {
  const text = partsAt('invoiceText', place) as readonly [InvoiceNumber, TextField] | undefined;
  if (text) return () => saveLeftText(place, ...text);
  const line = partsAt('invoiceLine', place) as readonly [InvoiceNumber, InvoiceMode, string] | undefined;
  return line && (() => saveLeftLine(place, ...line));
}

async function saveLeftText(place: string, number: InvoiceNumber, field: TextField): Promise<void> {
  // Read before saving, as the draft may be gone afterwards.
  const words = typedText.read(place)?.text.trim();
  const answer = await saveInvoiceText(number, field);
  if (answer.success) return reloadOpen(number);
  // After any other failure the draft is kept.
  if (answer.status !== 404) return;
  typedText.forget(place);
  // The words stand nowhere else any more.
  if (words) toastError(`Invoice ${number} is gone. You wrote there: “${words}”`, { autoClose: false });
}
