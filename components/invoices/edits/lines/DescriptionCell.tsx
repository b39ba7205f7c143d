import type { InvoiceLine } from '#core/records/invoice.ts';
import { useSteadyInvoice } from '../../document/invoiceContext.ts';
import { LineDescription } from '../../document/LineDescription.tsx';
import { changeLine } from './changeLine.ts';
import { DescriptionField } from './DescriptionField.tsx';
import { lineSubject } from './lineSubject.ts';
import { lineText } from './lineText.ts';
import { placeOfLine } from './saveLeftLine.ts';

/**
 * What was done. Who changes it begins with what stands there, be it the task's title or the worker's notes; only then the
 * invoice has words of its own.
 */
export function DescriptionCell({ line }: { readonly line: InvoiceLine }) {
  const invoice = useSteadyInvoice();
  const shown = <LineDescription line={line} />;
  if (invoice.isFixed) return shown;
  return (
    <DescriptionField
      subject={lineSubject(line, invoice)}
      text={lineText(line)}
      content={shown}
      place={placeOfLine(invoice, line)}
      save={async (invoice_notes, from) =>
        changeLine(invoice, line, { invoice_notes }, { replaced: { from, read: lineText } })
      }
    />
  );
}
