/*
 * Compares the hours of each active or churn-risk client in two neighbouring spans of 30 days and
 * reports those that fell by 25 percent or more.
 */
import type { Call } from '../../call.ts';
import { serverTime } from '../../clock.ts';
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
      // The start counts and the end does not, so a timer on the border between the spans is
      // counted once.
      const hours = (from: string, until: string) =>
        hoursOf(
          timers.filter(
            (timer) => timer.client?.id === client.id && timer.report_at >= from && timer.report_at < until,
          ),
        );
      const [before, lately] = [hours(former!, recent!), hours(recent!, now!)];
      // From 40 h to 25 h is a fall of 37.5, rounded to 38, which is "watch"; 20 h would make 50
      // and "at_risk". Without earlier hours there is no fall.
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
