import { noteText } from '#components/timers/notes/noteText.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import { useSteadyInvoice } from '../document/invoiceContext.ts';
import { LineDescription } from '../document/LineDescription.tsx';
import { lineWords } from '../document/lineWords.ts';
import { changeLine } from './changeLine.ts';
import { DescriptionField } from './DescriptionField.tsx';
import { lineSubject } from './lineSubject.ts';

/**
 * What was done. Who changes it begins with what stands there, be it the task's title or the worker's notes; only then the
 * invoice has words of its own.
 */
export function DescriptionCell({ line }: { readonly line: InvoiceLine }) {
  const invoice = useSteadyInvoice();
  const shown = <LineDescription line={line} />;
  if (invoice.isFixed) return shown;
  const { title, notes } = lineWords(line, false);
  return (
    <DescriptionField
      subject={lineSubject(line)}
      text={[title, noteText(notes)].filter(Boolean).join('\n')}
      content={shown}
      save={async (invoice_notes) => changeLine(invoice, line, { invoice_notes })}
    />
  );
}
