import type { Timer } from '#core/records/timer.ts';
import { Money } from '../presentation/Money.tsx';

/** What a timer that isn't billed would have cost the client. */
export function UnbilledAmount({ timer }: { readonly timer: Timer }) {
  const { is_billable, invoice_time_rounded, client_rate } = timer;
  if (is_billable) return null;
  return (
    <Money amount={(invoice_time_rounded ?? 0) * (client_rate ?? 0)} kind="clientRate" className="text-danger-ink" />
  );
}
