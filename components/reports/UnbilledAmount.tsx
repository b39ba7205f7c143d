import { lineAmount } from '#core/lib/invoices/lineAmount.ts';
import type { Timer } from '#core/records/timer.ts';
import { Money } from '../presentation/Money.tsx';

/** What a timer that isn't billed would have cost the client. */
export function UnbilledAmount({ timer }: { readonly timer: Timer }) {
  const { is_billable, invoice_time_rounded, client_rate } = timer;
  if (is_billable) return null;
  const amount = lineAmount({ client_rate, time: invoice_time_rounded });
  return <Money amount={amount} kind="clientRate" className="text-danger-ink" />;
}
