import type { Invoice } from '#core/records/invoice.ts';

/** How a fee is made up, as paper says it: " (3% + $0.3)". */
export function feeWords({
  service_fee_percent,
  service_fee_flat,
}: Pick<Invoice, 'service_fee_percent' | 'service_fee_flat'>): string {
  const parts = [service_fee_percent && `${service_fee_percent}%`, service_fee_flat && `$${service_fee_flat}`];
  const known = parts.filter(Boolean);
  return known.length > 0 ? ` (${known.join(' + ')})` : '';
}
