import { lineAmount } from '#core/lib/invoices/lineAmount.ts';
import { roundToCents } from '#core/lib/money.ts';
import type { Call } from '../../call.ts';
import { dayIn } from '../../zones.ts';
import { hasOwnPrice } from '../contracts/hasOwnPrice.ts';
import { moneyZone } from '../money/moneyPeriod.ts';
import { timerTerms, toHours } from '../time/timerTerms.ts';
import { waitingItems } from './companyItems.ts';
import { timeToBill } from './timeToBill.ts';

/**
 * What clients would pay for all that no invoice bills yet, by its month: dollars by "YYYY-MM", from the first on. Time and
 * prices are those that the next invoices of the period would have.
 */
export function waitingByMonth(first: string, call: Call): ReadonlyMap<string, number> {
  const { records } = call;
  const zone = moneyZone(call);
  const sums = new Map<string, number>();
  const add = (month: string, amount: number) => month >= first && sums.set(month, (sums.get(month) ?? 0) + amount);

  for (const { timers, contracts } of timeToBill({ from: `${first}-01`, to: '9999-12-31' }, call).values()) {
    /** A price for the whole work counts where that has got to. */
    const lastMonths = new Map<number | undefined, string>();
    for (const row of timers) {
      const month = dayIn(zone, row.report_at).slice(0, 7);
      const { contract, price, clientRate } = timerTerms(row, records);
      if (month > (lastMonths.get(contract?.id) ?? '')) lastMonths.set(contract?.id, month);
      if (hasOwnPrice(contract, price)) continue;
      const time = toHours(row.invoice_duration ?? row.duration);
      add(month, lineAmount({ client_rate: row.client_rate ?? clientRate, time }));
    }
    for (const { contract, amount, month } of contracts) add(month ?? lastMonths.get(contract.id)!, amount);
  }
  for (const { date, amount, hours, is_billable } of waitingItems(call)) {
    if (is_billable) add(date.slice(0, 7), lineAmount({ client_rate: amount, time: hours }));
  }
  return new Map(Array.from(sums, ([month, amount]) => [month, roundToCents(amount)]));
}
