/*
 * Shows a line's hourly rate and saves a typed one through changeLine, which also counts it as a
 * change of the total. A fixed invoice shows the amount alone.
 */
import type { InvoiceLine } from '#core/records/invoice.ts';
import { useSteadyInvoice } from '../../document/invoiceContext.ts';
import { InvoiceMoney } from '../../document/InvoiceMoney.tsx';
import { changeLine } from './changeLine.ts';
import { lineSubject } from './lineSubject.ts';
import { RateField } from './RateField.tsx';

/**
 * Used for display and for the stored line alike, so a missing rate equals 0 in both.
 */
const rateOf = ({ client_rate }: InvoiceLine) => client_rate ?? 0;

/** Dollars an hour. */
export function RateCell({ line }: { readonly line: InvoiceLine }) {
  const invoice = useSteadyInvoice();
  const rate = rateOf(line);
  if (invoice.isFixed) return <InvoiceMoney amount={rate} />;
  return (
    <RateField
      subject={lineSubject(line, invoice)}
      rate={rate}
      save={async (client_rate, from) =>
        changeLine(invoice, line, { client_rate }, { replaced: { from, read: rateOf } })
      }
    />
  );
}
