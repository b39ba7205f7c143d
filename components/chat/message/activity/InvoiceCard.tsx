/*
 * Draws the chat card for an invoice mail. The message's metadata is read through the record
 * schema into subject, body and link, and each of these is drawn only when it holds something.
 * Heading and time come from the message itself, so a card with no usable metadata still shows
 * those.
 */
import { safeLink } from '#core/lib/links.ts';
import { readInstant } from '#core/lib/time.ts';
import { placeWithinApp } from '#core/navigation/placeWithinApp.ts';
import { record, text } from '#core/records/record.ts';
import { SafeHtml } from '#ui/html/SafeHtml.tsx';
import type { ShownMessage } from '../../chatRoom.ts';
import { metadataOf } from '../metadataOf.ts';
import { Card } from './Card.tsx';

interface SentInvoice {
  readonly subject?: string | null;
  /** HTML. */
  readonly body?: string | null;
  readonly invoice_link?: string | null;
}

const sentInvoice = record<SentInvoice>({ subject: text, body: text, invoice_link: text });

/** The mail that an invoice was sent with. */
export function InvoiceCard({ message }: { readonly message: ShownMessage }) {
  const { subject, body, invoice_link } = sentInvoice.read(metadataOf(message), () => {}, '')!;
  // The second reading is tried only when `safeLink` gives nothing: the value may then be a place
  // within the app. When neither gives a link, the "View Invoice" line is left out.
  const link = safeLink(invoice_link) ?? placeWithinApp(invoice_link);
  return (
    <Card label={message.message} className="bg-surface">
      <p className="font-semibold">{message.message}</p>
      {subject && <p className="mt-0.5 text-ink-3">Subject: {subject}</p>}
      {body && <SafeHtml className="tlm-rich-text mt-1.5" html={body} />}
      {link && (
        <p className="my-1.5">
          <a href={link} target="_blank" rel="noopener noreferrer" className="font-medium text-primary-ink">
            View Invoice
          </a>
        </p>
      )}
      <small className="block text-11 text-ink-3">{readInstant(message.created_at)?.format('MMM D, h:mm A')}</small>
    </Card>
  );
}
