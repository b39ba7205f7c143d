import { formatMoney } from '#core/lib/formatMoney.ts';
import { groupBy } from '#core/lib/groupBy.ts';
import type { Client } from '#core/records/client.ts';
import type { SlippingClient } from '#core/records/financeSignals.ts';
import { addMonths, lastDayOf } from '../../calendar.ts';
import type { Call } from '../../call.ts';
import { invoicesIn, sumInvoices } from '../money/sums/clientMoney.ts';
import { readLastDay } from '../money/sums/reportMonth.ts';
import { activeClients } from './activeClients.ts';

/** Percent by which less is billed before that is worth a word. */
const SLIP = 25;

interface RevenueTrend {
  /** Dollars billed in the last three months, and in the three before. */
  readonly recent: number;
  readonly former: number;
  /** Percent. */
  readonly drop: number;
}

/** What was billed for each client's work up to a day, where that is much less than before. */
export function slippingRevenue(
  end: string,
  call: Pick<Call, 'records' | 'me'>,
): ReadonlyMap<Client['id'], RevenueTrend> {
  const [middle, start] = [monthsBefore(end, 3), monthsBefore(end, 6)];
  const billed = (from: string, to: string) =>
    groupBy(
      invoicesIn({ hasDay: (day) => day.slice(0, 10) > from && day.slice(0, 10) <= to }, call),
      (row) => row.client_id,
    );
  const [recent, former] = [billed(middle, end), billed(start, middle)];
  return new Map(
    [...former].flatMap(([id, invoices]): [Client['id'], RevenueTrend][] => {
      const [now, before] = [sumInvoices(recent.get(id) ?? []), sumInvoices(invoices)];
      const drop = before > 0 ? Math.round((1 - now / before) * 100) : 0;
      return drop > SLIP ? [[id, { recent: now, former: before, drop }]] : [];
    }),
  );
}

/** Active clients for whom much less was billed than before, the largest loss first. */
export function slippingClients(call: Call): SlippingClient[] {
  const trends = slippingRevenue(readLastDay(call), call);
  const lossOf = (id: Client['id']) => trends.get(id)!.former - trends.get(id)!.recent;
  return activeClients(call)
    .filter(({ id }) => trends.has(id))
    .sort((a, b) => lossOf(b.id) - lossOf(a.id))
    .map(({ id, name }) => {
      const { recent, former, drop } = trends.get(id)!;
      const [now, before] = [formatMoney(recent), formatMoney(former)];
      return {
        client: { id, name },
        dormant: recent === 0,
        signal:
          recent === 0
            ? `Nothing billed in three months, ${before} in the three before`
            : `${now} billed in three months, ${before} in the three before (−${drop}%)`,
      };
    });
}

/** The same day of an earlier month, or its last where that is shorter. */
function monthsBefore(day: string, count: number): string {
  const month = addMonths(day.slice(0, 7), -count);
  return [`${month}${day.slice(7)}`, lastDayOf(month)].sort()[0]!;
}
