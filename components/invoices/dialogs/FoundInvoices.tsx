/*
 * Lists found invoices as rows that work as one group of radio buttons, with a line below that
 * says how many match. The pick belongs to the parent: a row reports its id through onPick and is
 * highlighted once that id comes back as pickedId. Number, client, day and status each have a
 * fallback, so a sparse invoice still gets a readable row.
 */
import { Money } from '#components/presentation/Money.tsx';
import { invoiceAmount } from '#core/lib/invoices/invoiceTotal.ts';
import { readDay, readInstant } from '#core/lib/time.ts';
import type { Invoice, InvoiceStatus } from '#core/records/invoice.ts';

interface FoundInvoicesProps {
  readonly invoices: readonly Invoice[];
  /** How many match: only the newest are listed. */
  readonly total: number;
  /**
   * Undefined leaves all rows unpicked.
   */
  readonly pickedId: Invoice['id'] | undefined;
  readonly onPick: (id: Invoice['id']) => void;
}

/**
 * A status that is not named here gets the plain badge.
 */
const BADGES: Readonly<Partial<Record<InvoiceStatus, string>>> = {
  open: 'badge-warning',
  sent: 'badge-info',
  paid: 'badge-success',
};

/** On phones the client and the total stand first, number and status below them. */
const ROW =
  'relative grid min-h-9 flex-none cursor-pointer grid-cols-[3.5rem_1fr_6.5rem_6rem_4rem] items-center gap-x-3 gap-y-0.5 rounded-control px-3 py-1 max-sm:grid-cols-[1fr_auto] pointer-coarse:min-h-11 has-focus-visible:outline-2 has-focus-visible:-outline-offset-2 has-focus-visible:outline-primary-ink';

/** Invoices, of which one is picked. */
export function FoundInvoices({ invoices, total, pickedId, onPick }: FoundInvoicesProps) {
  const count = invoices.length;
  // The fallbacks use ||, so an empty text falls through as a missing one does: the client's name,
  // then that of to_client, then a dash. Below the list, 20 rows of 120 read "20 of 120 matches",
  // and a single row of one reads "1 match". Math.max keeps the number from falling below the rows
  // in view.
  return (
    <div className="flex h-full flex-col gap-2">
      <div role="radiogroup" aria-label="Invoices" className="tlm-rows tlm-scrollbar min-h-0 overflow-y-auto">
        {invoices.map((invoice) => (
          <label key={invoice.id} className={`${ROW} ${invoice.id === pickedId ? 'bg-primary-tint' : 'hover:bg-fill'}`}>
            <input
              type="radio"
              name="found-invoice"
              className="tlm-sr"
              checked={invoice.id === pickedId}
              onChange={() => onPick(invoice.id)}
            />
            <span className="tlm-num font-medium max-sm:font-normal max-sm:text-ink-2">
              #{invoice.invoice_id || invoice.id}
            </span>
            <span className="truncate max-sm:-order-1">{invoice.client?.name || invoice.to_client?.name || '—'}</span>
            <span className="text-ink-2 max-sm:hidden">{dayOf(invoice)?.format('MMM D, YYYY')}</span>
            <Money
              amount={invoiceAmount(invoice)}
              kind="clientRate"
              format="local"
              className="text-right max-sm:-order-1"
            />
            <span className={`tlm-badge justify-self-end ${BADGES[invoice.status] ?? ''}`}>
              {invoice.status?.toUpperCase() || '—'}
            </span>
          </label>
        ))}
      </div>
      <p role="status" className="text-12 text-ink-3">
        {total > count && `${count} of `}
        {Math.max(total, count)} {count === 1 ? 'match' : 'matches'}
      </p>
    </div>
  );
}

/**
 * The invoice's own date counts first; the moment it was created stands in where that can't be
 * read. With neither, the row shows no day.
 */
const dayOf = ({ date, created_at }: Invoice) => readDay(date) ?? readInstant(created_at);
