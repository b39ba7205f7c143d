import { balance, invoiceAmount } from '#core/lib/invoices/invoiceTotal.ts';
import { addAmounts } from '#core/lib/money.ts';
import type { Call } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { todayOf } from '../../zones.ts';
import { timerTerms, hoursOf } from '../time/timerTerms.ts';

const DAY = 86_400_000;

/** Clients for whom much less was done in the last 30 days than in the 30 before, the steepest fall first. */
export function clientAttention({ records, me, clock }: Call) {
  const [now, recent, former] = [0, 30, 60].map((days) => serverTime(new Date(clock.now().getTime() - days * DAY)));
  const timers = records.timers
    .filter((timer) => timer.report_at >= former!)
    .map((timer) => ({ ...timer, client: timerTerms(timer, records).client }));
  return records.clients
    .filter((client) => client.company_id === me.company_id && ['active', 'churn-risk'].includes(client.status))
    .flatMap((client) => {
      const hours = (from: string, until: string) =>
        hoursOf(
          timers.filter(
            (timer) => timer.client?.id === client.id && timer.report_at >= from && timer.report_at < until,
          ),
        );
      const [before, lately] = [hours(former!, recent!), hours(recent!, now!)];
      const drop_pct = before > 0 ? Math.round((1 - lately / before) * 100) : 0;
      if (drop_pct < 25) return [];
      return [
        {
          client: { id: client.id, name: client.name },
          drop_pct,
          tone: drop_pct >= 50 ? ('at_risk' as const) : ('watch' as const),
          signals: [`${lately} h in 30 days`, `${before} h before`],
        },
      ];
    })
    .sort((a, b) => b.drop_pct - a.drop_pct);
}

/** What clients owe on invoices whose date has passed, the largest sum first. */
export function pastDue(call: Call) {
  const today = todayOf(call);
  return overdueInvoices(call)
    .map(({ client, owed }) => {
      const ages = owed.map(({ row }) => (Date.parse(today) - Date.parse(row.due_date!.slice(0, 10))) / DAY);
      return { client, total_owed: addAmounts(owed.map(({ left }) => left)), oldest_days: Math.max(...ages) };
    })
    .sort((a, b) => b.total_owed - a.total_owed);
}

/** The invoices whose date has passed, by their client, each with what is left to pay. */
export function overdueInvoices(call: Call) {
  const { records, me } = call;
  const today = todayOf(call);
  const owed = records.invoices
    .filter((row) => row.from_company_id === me.company_id && row.status === 'sent' && !row.paid_at)
    .filter((row) => row.due_date !== null && row.due_date.slice(0, 10) < today)
    .map((row) => {
      const paid = records.invoicePayments.filter((payment) => payment.invoice_id === row.invoice_id);
      return { row, left: balance(invoiceAmount(row), paid).remaining };
    })
    .filter(({ left }) => left > 0);
  return records.clients.flatMap(({ id, name }) => {
    const own = owed.filter(({ row }) => row.to_client_id === id);
    return own.length > 0 ? [{ client: { id, name }, owed: own }] : [];
  });
}
