/*
 * Stores uploaded PDFs and sends invoices with a link to them. An upload answers with paths, and a
 * later send names one of these as its `fileName`. Sending first checks the addresses, the file
 * and the invoice's status, and each failed check throws before a record changes. Then the invoice
 * is locked and shared, its printed notes are kept, and the mail goes out with the token from
 * sharing.
 */
import { getTimerNotes } from '#core/lib/names.ts';
import type { InvoiceLine, InvoiceNumber } from '#core/records/invoice.ts';
import { type Call, invalid, Refusal, type Routes } from '../../call.ts';
import { htmlToText } from '../../decodeHtml.ts';
import { line } from '../../sentFields.ts';
import { isAddress } from '../accounts/accounts.ts';
import { changeTimers } from '../time/changeTimers.ts';
import { changeInvoice } from './changeInvoice.ts';
import { numberedInvoice } from './invoiceDocuments.ts';
import { invoiceLines } from './invoiceLines.ts';
import { shareInvoice } from './sharedInvoices.ts';

/** Mails invoices to clients. */
export const invoiceDelivery: Routes = {
  // A PDF, which the mail of an invoice then names by its path.
  'POST /tallowmere-api-socket-server/invoice-upload': {
    for: 'everyone',
    async answer({ files, store }) {
      if (files.length === 0) throw new Refusal(422, 'No file was sent.');
      // The paths come back in the order of the files. If keeping one fails, the whole request
      // fails.
      return Promise.all(
        files.map(async (file) => ({
          file_path: await store.keep(file.name, new Uint8Array(await file.arrayBuffer())),
        })),
      );
    },
  },

  'POST invoices/<number>/send': {
    for: 'owners',
    needs: ['clientEmail', 'subject', 'fileName'],
    async answer(call) {
      const { records, sent, store, mail } = call;
      // Both fields may hold one address or a list. Entries that `line` turns into nothing drop
      // out.
      const to = [sent.clientEmail, sent.ccedEmails ?? []].flat().flatMap((address) => line(address) ?? []);
      const wrong = to.find((address) => !isAddress(address));
      if (wrong) throw invalid({ clientEmail: [`"${wrong}" is no e-mail address.`] });
      if (!(await store.read(String(sent.fileName)))) throw new Refusal(422, "The invoice's PDF is missing.");

      // Looked up after the last await, so no other request can come between the status check and
      // the change.
      const row = numberedInvoice(call.path.number, call);
      if (row.status === 'voided') throw new Refusal(422, 'A voided invoice has no link to send.');
      // A sender may say which status they saw. If they saw "open" and the invoice is "paid" by
      // now, this refuses; without a status there is nothing to compare.
      if ((sent.status ?? row.status) !== row.status) {
        throw new Refusal(409, `Invoice ${row.invoice_id} is “${row.status}” by now. Nothing was sent.`);
      }
      const status = row.status === 'open' ? 'sent' : row.status;
      const token = shareInvoice(changeInvoice(row, { status, is_locked: true }, records), records);
      keepPrintedNotes(row.invoice_id, call);
      // Style blocks go with their contents before the rest becomes text. The lazy match ends at
      // the first closing tag, so words between two blocks stay.
      mail({
        from: line(sent.senderName) ?? undefined,
        to: to.join(', '),
        subject: String(sent.subject),
        text: htmlToText(String(sent.bodyText ?? '').replace(/<style>.*?<\/style>/gs, '')),
        link: `/clients/invoices/${token}`,
        attachment: String(sent.fileName),
      });
      return {};
    },
  },
};

/** On paper, a line without a task or words of its own says what its worker noted. That becomes its words, for the link. */
function keepPrintedNotes(number: InvoiceNumber, call: Call): void {
  const { records } = call;
  const isNoted = ({ task_title, invoice_notes, notes }: InvoiceLine) =>
    !task_title?.trim() && !getTimerNotes(invoice_notes) && getTimerNotes(notes);
  // Once copied, the notes count as the line's own words, so sending again doesn't overwrite them
  // with later notes.
  const noted = new Set(invoiceLines(number, records).flatMap((row) => (isNoted(row) ? [row.id] : [])));
  const timers = records.timers.filter(({ id }) => noted.has(id));
  changeTimers(
    timers.map((row) => [row, { invoice_notes: row.notes }]),
    call,
  );
}
