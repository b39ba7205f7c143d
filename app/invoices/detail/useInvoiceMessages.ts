/*
 * Listens for messages on the window while the component is mounted, and passes an updated invoice
 * or the id of a deleted one to the matching callback.
 */
import { useEffect, useEffectEvent } from 'react';
import type { InvoiceMessage } from '#components/invoices/detail/invoiceMessages.ts';
import type { Invoice } from '#core/records/invoice.ts';

interface InvoiceListeners {
  readonly onUpdateItem: (invoice: Invoice) => void;
  readonly onDeleteItem: (id: Invoice['id']) => void;
}

/** Subscribes to what the windows of invoices have changed. Messages of another origin change nothing. */
export function useInvoiceMessages({ onUpdateItem, onDeleteItem }: InvoiceListeners): void {
  // Sees the callbacks of the latest render, so the effect can do without dependencies and
  // subscribe once per mount.
  const take = useEffectEvent((message: Partial<InvoiceMessage> | null) => {
    // Message data can have any shape, so a missing invoice or id ends here without a call.
    if (message?.type === 'invoice-updated' && message.invoice?.id) onUpdateItem(message.invoice);
    if (message?.type === 'invoice-deleted' && message.id) onDeleteItem(message.id);
  });
  useEffect(() => {
    const listen = ({ origin, data }: MessageEvent) => void (origin === location.origin && take(data));
    window.addEventListener('message', listen);
    return () => window.removeEventListener('message', listen);
  }, []);
}
