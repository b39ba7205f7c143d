/*
 * Draws the creation date, with the invoice's age and its number of comments below when there are
 * any.
 */
import { readInstant } from '#core/lib/time.ts';
import type { Invoice } from '#core/records/invoice.ts';
import { useToday } from '#ui/hooks/useToday.ts';
import { invoiceAge } from './invoiceAge.ts';

/** Since when there is an invoice, and how much was said about it. */
export function CreatedCell({ invoice }: { readonly invoice: Invoice }) {
  // The age counts calendar days, so it is out of date at midnight though the invoice is the same.
  useToday();
  const age = invoiceAge(invoice);
  return (
    <>
      <span className="whitespace-nowrap">{readInstant(invoice.created_at)?.format('MMM DD YYYY') ?? '—'}</span>
      {age && <small className={age.className}>{age.text}</small>}
      {invoice.comments_count > 0 && <small className="text-primary-ink">{invoice.comments_count} Comments</small>}
    </>
  );
}
