import { lineAmount } from '#core/lib/invoices/lineAmount.ts';
import { addAmounts, roundToCents } from '#core/lib/money.ts';
import type { Client } from '#core/records/client.ts';
import type { Counted } from '#core/records/finances.ts';
import type { Call } from '../../../call.ts';
import { dayIn } from '../../../zones.ts';
import { hasOwnPrice } from '../../contracts/hasOwnPrice.ts';
import { companyItems, waitingItems } from '../../invoices/companyItems.ts';
import { isCovered } from '../../invoices/isCovered.ts';
import { itemPlaces } from '../../invoices/itemPlaces.ts';
import { timeToBill } from '../../invoices/timeToBill.ts';
import { invoiceOf } from '../../time/fixedTime.ts';
import { timerTerms, toHours } from '../../time/timerTerms.ts';
import { moneyZone } from '../moneyPeriod.ts';

interface WhichWork {
  /** Also what invoices bill already; else only what waits for one. */
  readonly withBilled?: boolean;
  /** Whose work; else all clients'. */
  readonly clientId?: Client['id'] | null;
}

type Sum = Counted & { readonly total: number };
const NOTHING: Sum = { count: 0, total: 0 };

/**
 * What clients pay for billable work, by its month: dollars by "YYYY-MM", from the first on. Time and prices are those that
 * the next invoices of the period have, so that it comes to the same before and after it is billed.
 */
export function workByMonth(
  first: string,
  call: Call,
  { withBilled = false, clientId }: WhichWork = {},
): ReadonlyMap<string, Sum> {
  const { records } = call;
  const zone = moneyZone(call);
  const sums = new Map<string, Sum>();
  const add = (month: string, amount: number, entries = 1) => {
    if (month < first) return;
    const { count, total } = sums.get(month) ?? NOTHING;
    sums.set(month, { count: count + entries, total: total + amount });
  };

  const period = { from: first && `${first}-01`, to: '9999-12-31' };
  for (const [client, { timers, contracts }] of timeToBill(period, call, withBilled)) {
    if (clientId && client !== clientId) continue;
    /** A price for the whole work counts where that has got to. */
    const lastMonths = new Map<number | undefined, string>();
    for (const row of timers) {
      const month = dayIn(zone, row.report_at).slice(0, 7);
      const terms = timerTerms(row, records);
      const { contract, price, clientRate } = terms;
      if (month > (lastMonths.get(contract?.id) ?? '')) lastMonths.set(contract?.id, month);
      const time = toHours(row.invoice_duration ?? row.duration);
      const isPaid = invoiceOf(row, call) ? isCovered(row, terms, records) : hasOwnPrice(price);
      add(month, isPaid ? 0 : lineAmount({ client_rate: row.client_rate ?? clientRate, time }));
    }
    for (const { contract, amount, month } of contracts) add(month ?? lastMonths.get(contract.id)!, amount, 0);
  }
  const placeOf = itemPlaces(call);
  for (const item of withBilled ? companyItems(call) : waitingItems(call)) {
    const { date, amount, hours, is_billable } = item;
    const isIts = !clientId || placeOf(item).client_id === clientId;
    if (is_billable && isIts) add(date.slice(0, 7), lineAmount({ client_rate: amount, time: hours }));
  }
  // A retainer is due without time, too: it is one thing to bill.
  return new Map(
    Array.from(sums, ([month, { count, total }]) => [month, { count: count || 1, total: roundToCents(total) }]),
  );
}

/** All that waits for an invoice by now, whenever it was done. */
export const waitingInAll = (call: Call) => addAmounts([...workByMonth('', call).values()].map(({ total }) => total));
