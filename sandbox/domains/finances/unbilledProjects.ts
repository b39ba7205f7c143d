/*
 * Adds up the waiting time of a company's owners for each project and describes those above the
 * free hours in a sentence. Timers are narrowed down by owner, project, status and day before they
 * are grouped, so that hours and worth come from the same rows.
 */
import { formatMoney } from '#core/lib/formatMoney.ts';
import { groupBy } from '#core/lib/groupBy.ts';
import type { UnbilledProject } from '#core/records/financeSignals.ts';
import { daysBetween } from '../../calendar.ts';
import type { Call } from '../../call.ts';
import { dayIn } from '../../zones.ts';
import { moneyZone } from '../money/moneyPeriod.ts';
import { isWaiting, timeValue } from '../money/sums/clientMoney.ts';
import { readLastDay } from '../money/sums/reportMonth.ts';
import { visibleTimers } from '../time/timers.ts';
import { hoursOf } from '../time/timerTerms.ts';

const DAYS = 90;
/** Up to so many hours of a project are no matter. */
const FREE_HOURS = 5;

/** Projects on which owners have worked lately without an invoice, the most hours first. */
export function unbilledProjects(call: Call): UnbilledProject[] {
  const { records, me } = call;
  const end = readLastDay(call);
  const zone = moneyZone(call);
  const owners = new Set(
    records.companyUsers
      .filter((row) => row.company_id === me.company_id && row.user_role === 'admin')
      .map(({ id }) => id),
  );
  // Differences of 0 to 89 days pass, which makes 90 days with the last one included. Days are
  // taken in the zone of the company, so an evening timer counts for its local day.
  const isRecent = (instant: string) => {
    const days = daysBetween(dayIn(zone, instant), end);
    return days >= 0 && days < DAYS;
  };
  const time = visibleTimers(call).filter(
    (row) => owners.has(row.company_user_id) && row.project_id && row.status !== 'running' && isRecent(row.report_at),
  );
  const projects = new Map(records.projects.map((row) => [row.id, row]));
  // A project that has no row in the records drops out here, and so does one with exactly 5 hours.
  return [...groupBy(time.filter(isWaiting(call)), (row) => row.project_id)]
    .map(([id, timers]) => ({ project: projects.get(id!), timers, hours: hoursOf(timers) }))
    .filter(({ project, hours }) => project && hours > FREE_HOURS)
    .sort((a, b) => b.hours - a.hours)
    .map(({ project, timers, hours }) => {
      // The hours include time that isn't billable, the worth doesn't. A project can therefore
      // pass the limit and still say that none of it is billable.
      const worth = timeValue(
        timers.filter((row) => row.is_billable),
        call,
      );
      return {
        project_id: project!.id,
        client_name: records.clients.find(({ id }) => id === project!.client_id)?.name ?? null,
        project_name: project!.name,
        signal: `${hours} h of owners on no invoice, ${worth > 0 ? `worth ${formatMoney(worth)}` : 'none of it billable'}`,
      };
    });
}
