/*
 * Shows two texts of the invoice's client and lets them be edited in place. Each field reads its
 * stored text from the open invoice's content and is saved by InvoiceText under the invoice's
 * number; the text that the server answers with is then merged back into the client held in that
 * content.
 */
import type { Client } from '#core/records/client.ts';
import { useInvoice } from '../document/invoiceContext.ts';
import { InvoiceText } from './InvoiceText.tsx';

/**
 * The literal types matter: each field name indexes the client and also has to fit the fields that
 * InvoiceText can save.
 */
const TEXTS = [
  { field: 'invoice_notes', label: 'CLIENT INVOICE NOTES', placeholder: 'Notes for each invoice' },
  { field: 'accounting_email', label: 'CLIENT ACCOUNTING EMAIL', placeholder: 'Email' },
] as const;

/** What owners know of the invoice's client. */
export function ClientBlock() {
  const { content, isFixed, change } = useInvoice();
  const { client, invoice } = content;
  // Merges into the content as it is when the answer arrives, not as it was at render, so two
  // fields saved shortly after each other both keep their text.
  const take = (changed: Partial<Client>) => change((now) => ({ ...now, client: { ...now.client, ...changed } }));
  return (
    <div className="no-print -mr-2 ml-auto w-80 max-w-full space-y-2 text-right">
      {TEXTS.map(({ field, label, placeholder }) => (
        <div key={field}>
          <span className="block px-2 text-11 text-ink-3">{label}</span>
          <InvoiceText
            number={invoice.invoice_id}
            field={field}
            label={label}
            placeholder={placeholder}
            stored={client[field]}
            onStored={(text) => take({ [field]: text })}
            failureText="Failed to update client info."
            isDisabled={isFixed}
          />
        </div>
      ))}
    </div>
  );
}
