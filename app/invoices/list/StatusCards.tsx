/*
 * Renders a toggle card for each invoice status, with its count and amount in the chosen year. A
 * click changes the status filter through `change`; the figures are looked up in `totals` under
 * the chosen tab. Until there are totals or invoices, a card shows a placeholder, or a dash after
 * a failure.
 */
import { Ban, CircleCheck, FilePenLine, type LucideIcon, Send } from 'lucide-react';
import { STATUS_COLORS } from '#components/invoices/statusColors.ts';
import { Money } from '#components/presentation/Money.tsx';
import { lightenColor, readableInk } from '#core/lib/colors.ts';
import { groupDigits } from '#core/lib/money.ts';
import { ALL_INVOICE_STATUSES, INVOICE_STATUSES } from '#core/lib/payments.ts';
import type { InvoiceStatus } from '#core/records/invoice.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import type { InvoiceList } from './useInvoiceList.ts';

/**
 * The type asks for an icon for each status, so a new one does not compile without it.
 */
const ICONS: Readonly<Record<InvoiceStatus, LucideIcon>> = {
  open: FilePenLine,
  sent: Send,
  paid: CircleCheck,
  voided: Ban,
};

/** Counts and sums the invoices of the chosen year by status. Each card takes its status into the list, or out of it. */
export function StatusCards({ filters, change, totals, invoices, failure }: InvoiceList) {
  const isDark = useSelect('dark', Boolean);
  const { status: chosen, tab } = filters;
  // Undefined before there are totals, and also when they lack the chosen year. Once invoices are
  // there, the cards then say 0 instead of waiting on.
  const own = totals?.[tab];
  return (
    <div
      role="group"
      aria-label="Status"
      className="grid grid-cols-2 gap-2 @min-[768px]:grid-cols-4 @min-[768px]:gap-3"
    >
      {ALL_INVOICE_STATUSES.map((status) => {
        const Icon = ICONS[status];
        const color = STATUS_COLORS[status];
        // With no status chosen the list lets all pass, yet no card is pressed.
        const isChosen = chosen.includes(status);
        // Used twice below, as the background and as what `readableInk` sets the icon's colour
        // against, so the two must stay the same value.
        const ground = lightenColor(color, 0.8, isDark);
        // The click works on the latest filters, not on the rendered ones, so quick clicks add up.
        // A status that is taken out leaves the order of the others, and a new one goes to the
        // end: from open, sent a click on Paid gives open, sent, paid. The last one can be taken
        // out too, which leaves the filter empty.
        return (
          <button
            key={status}
            type="button"
            aria-pressed={isChosen}
            className={`flex min-w-0 items-center gap-3.5 rounded-card border px-4 py-3 text-left hover:border-field max-md:gap-2.5 max-md:px-3 max-md:py-2.5 ${isChosen ? 'border-line bg-surface' : 'border-transparent bg-fill text-ink-3 dark:border-line dark:bg-transparent'}`}
            onClick={() =>
              change(({ status: now }) => ({
                status: now.includes(status) ? now.filter((other) => other !== status) : [...now, status],
              }))
            }
          >
            <span
              className="grid size-10 flex-none place-items-center rounded-[10px] bg-fill-strong max-md:size-8"
              style={isChosen ? { backgroundColor: ground, color: readableInk(color, ground) } : undefined}
            >
              <Icon className="tlm-i" />
            </span>
            <span className="min-w-0">
              <span className={`text-12 @min-[768px]:block ${isChosen ? 'text-ink-2' : ''}`}>
                {INVOICE_STATUSES[status]}
              </span>{' '}
              {own || invoices ? (
                <span className="items-baseline gap-x-2 @min-[1100px]:flex">
                  <strong className="tlm-num text-20 font-semibold max-md:text-16">
                    {groupDigits(String(own?.[`${status}_count`] ?? 0))}
                  </strong>
                  <Money
                    amount={own?.[`${status}_amount`] ?? 0}
                    kind="clientRate"
                    className={`block text-left! ${isChosen ? 'text-ink-2' : ''}`}
                  />
                </span>
              ) : (
                <span className="block leading-7">{failure ? '—' : <i className="tlm-skeleton is-figure" />}</span>
              )}
            </span>
          </button>
        );
      })}
    </div>
  );
}
