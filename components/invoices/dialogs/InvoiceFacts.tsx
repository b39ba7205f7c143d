/*
 * Lists an invoice's number, date and client as label and value pairs for the head of a dialog.
 */
import type { Invoice } from '#core/records/invoice.ts';

/** Says in a dialog which invoice it is about. */
export function InvoiceFacts({ invoice }: { readonly invoice: Invoice }) {
  // The keys are the labels on screen, shown in this order. A missing client leaves its value
  // blank.
  const facts = {
    'Invoice #:': invoice.invoice_id,
    'Invoice Date:': invoice.date,
    'Client Name:': invoice.client?.name,
  };
  return (
    <dl className="flex flex-wrap gap-x-8 gap-y-2">
      {Object.entries(facts).map(([name, fact]) => (
        <div key={name} className="min-w-0">
          <dt className="text-11 leading-4 text-ink-3">{name}</dt>
          <dd className="truncate text-13 leading-6 font-medium">{fact}</dd>
        </div>
      ))}
    </dl>
  );
}
