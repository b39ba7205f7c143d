/*
 * Shows the invoice's date and its period, each day editable in place until the invoice is fixed.
 * A saved day goes through changeInvoice together with the values to show for it, the raw day and
 * its formatted text, because the record holds both and the page prints the formatted one.
 */
import { readDay } from '#core/lib/time.ts';
import type { Invoice } from '#core/records/invoice.ts';
import { useInvoice } from '../document/invoiceContext.ts';
import { changeInvoice } from './changeInvoice.ts';
import { DayCell } from './DayCell.tsx';

/**
 * Each name must also exist on the invoice with the ending _formatted, since the shown text and
 * the saved change are both built from that pair.
 */
type DayField = 'date' | 'start_date' | 'end_date';

const LABELS: Readonly<Record<DayField, string>> = {
  date: 'Invoice date',
  start_date: 'First day of the period',
  end_date: 'Last day of the period',
};

/** Time that is billed whenever it was tracked gives an invoice no period. */
const PLACEHOLDERS: Partial<Readonly<Record<DayField, string>>> = { start_date: 'Start date', end_date: 'End date' };

/** When the invoice was written, and for which days. */
export function InvoiceDates() {
  const { isFixed, content } = useInvoice();
  // One end is enough to count as a period. With neither, an editable invoice still offers the two
  // fields but keeps them off paper, and a fixed invoice leaves the block out.
  const hasPeriod = Boolean(content.invoice.start_date || content.invoice.end_date);
  return (
    <>
      <div>
        <dt>INVOICE DATE</dt>
        <dd>
          <InvoiceDay field="date" />
        </dd>
      </div>
      {(hasPeriod || !isFixed) && (
        <div className={hasPeriod ? undefined : 'no-print'}>
          <dt>INVOICE PERIOD</dt>
          <dd className="grid">
            <InvoiceDay field="start_date" />
            <InvoiceDay field="end_date" />
          </dd>
        </div>
      )}
    </>
  );
}

function InvoiceDay({ field }: { readonly field: DayField }) {
  const open = useInvoice();
  const { invoice } = open.content;
  const text = invoice[`${field}_formatted`] ?? '';
  if (open.isFixed) return <span className="block">{text}</span>;
  return (
    <DayCell
      label={LABELS[field]}
      day={invoice[field] ?? ''}
      content={text}
      placeholder={PLACEHOLDERS[field]}
      save={async (day, from) => {
        // A missing day is read as an empty text here, just as it is handed to DayCell, so the day
        // before the edit and the day in a later invoice can be compared on equal terms.
        const replaced = { from, read: (now: Invoice) => now[field] ?? '' };
        return changeInvoice(open, { [field]: day }, { shown: shownDay(field, day), replaced });
      }}
    />
  );
}

/** As the server writes it: "Nov 02 2026". */
const shownDay = (field: DayField, day: string): Partial<Invoice> => ({
  [field]: day,
  [`${field}_formatted`]: readDay(day)!.format('MMM DD YYYY'),
});
