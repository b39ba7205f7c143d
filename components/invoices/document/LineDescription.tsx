/*
 * Draws the title and the notes of a line as text, each only if there is one.
 */
import { FormattedNote } from '#components/timers/notes/FormattedNote.tsx';
import type { InvoiceLine } from '#core/records/invoice.ts';
import { useSteadyInvoice } from './invoiceContext.ts';
import { lineWords } from './lineWords.ts';

/** What a line says was done, to be read. */
export function LineDescription({ line }: { readonly line: InvoiceLine }) {
  // The words depend on who reads: a client must not get the notes that a worker wrote for the
  // owners.
  const { title, notes } = lineWords(line, useSteadyInvoice().isShared);
  return (
    <>
      {title && <p className="wrap-anywhere">{title}</p>}
      {notes && <FormattedNote note={notes} />}
    </>
  );
}
