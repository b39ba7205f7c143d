import { lineAmount } from '#core/lib/invoices/lineAmount.ts';
import { roundToCents } from '#core/lib/money.ts';
import type { Call } from '../../call.ts';
import { dayIn } from '../../zones.ts';
import { hasOwnPrice } from '../contracts/hasOwnPrice.ts';
import { moneyZone } from '../money/moneyPeriod.ts';
import { visibleTimers } from '../time/timers.ts';
import { timerTerms, toHours } from '../time/timerTerms.ts';
import { companyItems } from './companyItems.ts';
import { contractPrice } from './contractPrice.ts';
import { companyInvoices } from './invoiceRecord.ts';

/** What clients would pay for the work that no invoice bills yet, by its month: dollars by "YYYY-MM", from the first on. */
export function waitingByMonth(first: string, call: Call): ReadonlyMap<string, number> {
  const { records } = call;
  const zone = moneyZone(call);
  const billing = companyInvoices(call).filter(({ status }) => status !== 'voided');
  const numbers = new Set<string | null>(billing.map(({ invoice_id }) => invoice_id));
  const isWaiting = ({ invoice_id }: { readonly invoice_id: string | null }) => !numbers.has(invoice_id);

  const sums = new Map<string, number>();
  const add = (month: string, amount: number) => sums.set(month, (sums.get(month) ?? 0) + amount);
  /** The months with time of each contract that has a price of its own, newest first. */
  const priced = new Map<number, Set<string>>();
  for (const row of visibleTimers(call)) {
    if (row.status === 'running' || !isWaiting(row)) continue;
    const month = dayIn(zone, row.report_at).slice(0, 7);
    if (month < first) break; // they come newest first
    const { contract, price, clientRate } = timerTerms(row, records);
    if (contract && hasOwnPrice(contract, price)) {
      priced.set(contract.id, (priced.get(contract.id) ?? new Set()).add(month));
    } else if (row.is_billable) {
      const time = toHours(row.invoice_duration ?? row.duration);
      add(month, lineAmount({ client_rate: row.client_rate ?? clientRate, time }));
    }
  }
  for (const row of companyItems(call)) {
    const month = row.date.slice(0, 7);
    if (row.is_billable && month >= first && isWaiting(row)) {
      add(month, lineAmount({ client_rate: row.amount, time: row.hours }));
    }
  }
  for (const [id, months] of priced) {
    const contract = records.contracts.find((row) => row.id === id)!;
    // A retainer has a price for each month, all others have one: it counts where the work has got to.
    for (const month of contract.type === 'retainer' ? months : [...months].slice(0, 1)) {
      const price = contractPrice(contract, { start: `${month}-01`, end: `${month}-31` }, call);
      if (price && !price.billed) add(month, price.amount);
    }
  }
  return new Map(Array.from(sums, ([month, amount]) => [month, roundToCents(amount)]));
}
