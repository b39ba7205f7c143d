import { daysUntil, readInstant } from '#core/lib/time.ts';
import type { Invoice } from '#core/records/invoice.ts';

interface InvoiceAge {
  readonly text: string;
  readonly className: string;
}

/** Up to so many days, an age has such a look. */
const LOOKS = [
  [30, 'text-success-ink'],
  [60, 'text-warning-ink'],
  [90, 'text-danger-ink'],
  [Infinity, 'text-ink-3'],
] as const;

/** How long an invoice has waited for its money, in days on the viewer's calendar; none once it is settled. */
export function invoiceAge({ status, created_at }: Pick<Invoice, 'status' | 'created_at'>): InvoiceAge | undefined {
  const created = readInstant(created_at)?.format('YYYY-MM-DD');
  if (!created || (status !== 'open' && status !== 'sent')) return undefined;
  const days = Math.max(0, -daysUntil(created)!); // the server's clock may be ahead
  const [, className] = LOOKS.find(([most]) => days <= most)!;
  return { text: days === 0 ? 'Today' : `${days} Days`, className };
}
