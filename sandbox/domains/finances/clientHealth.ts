/*
 * Scores each active client that has a project, starting at 100 and taking points off for trouble.
 * troubleReader gathers debts, trends, open tasks and activity once and returns a function that
 * weighs them for one client. clientHealth adds up the points, turns the score into a tone and
 * keeps the signals of those troubles that cost something.
 */
import { counted } from '#core/lib/counted.ts';
import { formatMoney } from '#core/lib/formatMoney.ts';
import { groupBy } from '#core/lib/groupBy.ts';
import type { ClientHealth, HealthTone } from '#core/records/financeSignals.ts';
import type { Call } from '../../call.ts';
import { isDone } from '../company/statuses.ts';
import { companyToday } from '../contracts/contracts.ts';
import { pastDue } from '../money/sums/openInvoices.ts';
import { dueDay } from '../tasks/dueDay.ts';
import { projectOf } from '../tasks/taskRooms.ts';
import { visibleTasks } from '../tasks/tasks.ts';
import { activeClients } from './activeClients.ts';
import { daysSince } from './daysSince.ts';
import { lastActivity } from './lastActivity.ts';
import { slippingRevenue } from './revenueTrend.ts';
import { waitsForClient } from './waitingOnClient.ts';

/** What speaks against a client's health, and how much. */
interface Trouble {
  readonly points: number;
  /** However bad it gets. */
  readonly most: number;
  /**
   * Written even when there is no trouble; clientHealth drops those without points.
   */
  readonly signal: string;
}

/** Days without a word or an hour. */
const QUIET = 21;

/** How the clients with projects are doing, the worst first. */
export function clientHealth(call: Call): ClientHealth[] {
  const troublesOf = troubleReader(call);
  const withProjects = new Set(call.records.projects.filter((row) => !row.deleted_at).map((row) => row.client_id));
  return activeClients(call)
    .filter(({ id }) => withProjects.has(id))
    .map(({ id, name }) => {
      const troubles = troublesOf(id).filter(({ points }) => points > 0);
      // Each trouble is capped on its own. A debt 90 days old gives 15 + 30 = 45, capped at 40;
      // with three overdue tasks at 5 each, 55 are lost and the score is 45.
      const lost = troubles.reduce((sum, { points, most }) => sum + Math.min(points, most), 0);
      // The caps add up to 110, so the score needs a floor of 0.
      const score = Math.max(0, Math.round(100 - lost));
      return { client: { id, name }, tone: toneOf(score), score, signals: troubles.map(({ signal }) => signal) };
    })
    .sort((a, b) => a.score - b.score || a.client.name.localeCompare(b.client.name));
}

function toneOf(score: number): HealthTone {
  // 60 to 84 is "watch"; 85 and above is "healthy".
  if (score < 60) return 'at_risk';
  return score < 85 ? 'watch' : 'healthy';
}

function troubleReader(call: Call): (client: string) => Trouble[] {
  const { records } = call;
  const today = companyToday(call);
  const debts = new Map(pastDue(call).map((debt) => [debt.client.id, debt]));
  const trends = slippingRevenue(today, call);
  const open = groupBy(
    visibleTasks(call).filter((task) => !isDone(task, records)),
    (task) => projectOf(task, records).client?.id,
  );
  const last = lastActivity(records);
  const waits = records.taskBlockers.filter(waitsForClient);
  return (id) => {
    const tasks = open.get(id) ?? [];
    // A task without a due day gets "9999", which sorts after any date, so it is not overdue. Nor
    // is one due today.
    const overdue = tasks.filter((task) => (dueDay(task) ?? '9999') < today).length;
    const waiting = waits.filter((row) => tasks.some((task) => task.id === row.task_id)).length;
    const debt = debts.get(id);
    const trend = trends.get(id);
    // A client without any recorded activity counts as 0 days quiet and loses nothing. From 21
    // days on a third of the days is taken off, 7 points at first and 15 from day 45.
    const quiet = last.has(id) ? daysSince(last.get(id)!, call) : 0;
    return [
      {
        points: debt ? 15 + debt.oldest_days / 3 : 0,
        most: 40,
        signal: `${formatMoney(debt?.total_owed)} past due, ${counted(debt?.oldest_days ?? 0, 'day')} at most`,
      },
      {
        points: trend ? trend.drop / 3 : 0,
        most: 25,
        signal: `${trend?.drop}% less billed than in the three months before`,
      },
      { points: 5 * overdue, most: 20, signal: `${counted(overdue, 'task')} overdue` },
      { points: quiet >= QUIET ? quiet / 3 : 0, most: 15, signal: `Nothing has happened for ${counted(quiet, 'day')}` },
      { points: 5 * waiting, most: 10, signal: `${counted(waiting, 'task')} waiting on the client` },
    ];
  };
}
