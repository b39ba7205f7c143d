import { Money } from '#components/presentation/Money.tsx';
import { readDay, readInstant } from '#core/lib/time.ts';
import type { Invoice, InvoiceStatus } from '#core/records/invoice.ts';

interface FoundInvoicesProps {
  readonly invoices: readonly Invoice[];
  /** How many match: only the newest are listed. */
  readonly total: number;
  readonly pickedId: Invoice['id'] | undefined;
  readonly onPick: (id: Invoice['id']) => void;
}

const BADGES: Readonly<Partial<Record<InvoiceStatus, string>>> = {
  open: 'badge-warning',
  sent: 'badge-info',
  paid: 'badge-success',
};

/** Invoices, of which one is picked. */
export function FoundInvoices({ invoices, total, pickedId, onPick }: FoundInvoicesProps) {
  const count = invoices.length;
  return (
    <div className="flex h-full flex-col gap-2">
      <div role="radiogroup" aria-label="Invoices" className="tlm-rows tlm-scrollbar min-h-0 overflow-y-auto">
        {invoices.map((invoice) => (
          <label
            key={invoice.id}
            className={`grid h-9 cursor-pointer grid-cols-[3.5rem_1fr_6.5rem_6rem_4rem] items-center gap-3 px-3 max-sm:grid-cols-[3rem_1fr_5.5rem_4rem] max-sm:gap-2 pointer-coarse:h-11 ${invoice.id === pickedId ? 'bg-primary-tint' : 'hover:bg-fill'} has-focus-visible:outline-2 has-focus-visible:-outline-offset-2 has-focus-visible:outline-primary-ink`}
          >
            <input
              type="radio"
              name="found-invoice"
              className="tlm-sr"
              checked={invoice.id === pickedId}
              onChange={() => onPick(invoice.id)}
            />
            <span className="tlm-num font-medium">#{invoice.invoice_id || invoice.id}</span>
            <span className="truncate">{invoice.client?.name || invoice.to_client?.name || '—'}</span>
            <span className="text-ink-2 max-sm:hidden">{dayOf(invoice)?.format('MMM D, YYYY')}</span>
            <Money amount={invoice.total ?? 0} kind="clientRate" format="local" className="text-right" />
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

const dayOf = ({ date, created_at }: Invoice) => readDay(date) ?? readInstant(created_at);
