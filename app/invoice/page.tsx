/*
 * Shows the invoice whose number is in the path, with its chat, and tells the opening window about
 * updates and deletion. After a deletion the window tries to close; if it stays open, a note with
 * a way home takes the invoice's place.
 */
import { useState } from 'react';
import { Link, useMatch } from 'react-router';
import { InvoiceDetailWithChat } from '#components/invoices/detail/InvoiceDetailWithChat.tsx';
import { notifyOpener } from '#components/invoices/detail/invoiceMessages.ts';
import { useSharedPresentation } from '#components/presentation/useSharedPresentation.ts';
import type { Invoice, InvoiceNumber } from '#core/records/invoice.ts';
import { PageCard } from '#ui/PageCard.tsx';

/** An invoice in a window of its own. */
export default function InvoiceWindowPage() {
  const number = useMatch('/invoice/:number')?.params.number ?? '';
  // Holds the number rather than a flag, so the note goes away if the same window moves on to
  // another invoice. It starts undefined, which equals no number.
  const [deleted, setDeleted] = useState<string>();
  const isPresentationKnown = useSharedPresentation();

  function close(id: Invoice['id']): void {
    // Comes before the close, while this window can still send.
    notifyOpener({ type: 'invoice-deleted', id });
    setDeleted(number);
    window.close();
  }

  // The browser closes only windows that were opened for the invoice.
  if (deleted === number) {
    return (
      <PageCard>
        <h1 className="text-16 font-semibold">Invoice #{number} is deleted</h1>
        <Link className="tlm-btn btn-primary mt-4" to="/">
          Go Home
        </Link>
      </PageCard>
    );
  }
  if (!isPresentationKnown) return null;
  return (
    <main className="h-[calc(100dvh-var(--app-top-offset,0px))] print:h-auto">
      <InvoiceDetailWithChat
        number={number as InvoiceNumber}
        onUpdateItem={(invoice) => notifyOpener({ type: 'invoice-updated', invoice })}
        onDeleteItem={close}
      />
    </main>
  );
}
