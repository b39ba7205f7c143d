import type { Timer } from '#core/records/timer.ts';

/** Time that was reviewed, paid or billed is settled: nobody adds to it. */
export function isSettled({ reviewed_at, is_paid, invoice_id }: Timer): boolean {
  return Boolean(reviewed_at || is_paid || invoice_id);
}
