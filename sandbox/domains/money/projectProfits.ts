/*
 * Works out what each project earned in a period. Invoiced sums, payable time and costs are looked
 * up by one key, the project's id or, for what has no project, the client's, which is why clients
 * get entries beside the projects. Each entry is first reduced to raw sums, and profitOf derives
 * the figures from those, for the rows and the totals alike.
 */
import { groupBy } from '#core/lib/groupBy.ts';
import { addAmounts, roundToCents } from '#core/lib/money.ts';
import type { Profit, ProjectProfit } from '#core/records/moneyReports.ts';
import type { Call } from '../../call.ts';
import { payFor } from '../pay/payFor.ts';
import { toHours } from '../time/timerTerms.ts';
import { expensesIn } from './expensesIn.ts';
import { invoicedByProject } from './invoicedByProject.ts';
import { readMoneyPeriod } from './moneyPeriod.ts';
import { isCost } from './sums/sumCosts.ts';
import { payableTime } from './sums/workerPay.ts';

/** Dollars, and the seconds that the company's owner worked. */
interface Sums {
  readonly revenue: number;
  readonly labor: number;
  readonly expenses: number;
  readonly ownerTime: number;
}

/**
 * What each project brought in and cost in a period, the most profitable first, and so what each client has beside
 * its projects. What has neither is left out.
 */
export function projectProfits(call: Call): { readonly rows: ProjectProfit[]; readonly totals: Profit } {
  const { records, me } = call;
  const period = readMoneyPeriod(call);
  const invoiced = invoicedByProject(period, call);
  const timers = groupBy(payableTime(call, period), (row) => row.project_id ?? row.client_id);
  const expenses = groupBy(expensesIn(period, call).filter(isCost), (row) => row.project_id ?? row.client_id);
  const ownerId = records.companies.find(({ id }) => id === me.company_id)?.primary_owner_id;

  const clientNames = new Map(records.clients.map(({ id, name }) => [id, name]));
  const work = [
    ...records.projects.map(({ id, name, client_id }) => ({ id, project_name: name, client_id })),
    ...records.clients.map(({ id }) => ({ id, project_name: null, client_id: id })),
  ]
    .map(({ id, project_name, client_id }) => {
      const time = timers.get(id) ?? [];
      // The owner's time stays in the full list too, so payFor gets it as well; here it only
      // counts as hours.
      const ownTime = time.filter((row) => row.company_user_id === ownerId);
      // Time of the owner alone is enough to keep an entry: the filter below drops only those
      // whose four sums are all 0.
      const sums: Sums = {
        revenue: invoiced.get(id) ?? 0,
        labor: payFor(time, records),
        expenses: addAmounts((expenses.get(id) ?? []).map(({ expense }) => expense)),
        ownerTime: ownTime.reduce((sum, { duration }) => sum + duration, 0),
      };
      const names = { client_name: clientNames.get(client_id ?? '') ?? null, project_name };
      return { names: { project_id: id, ...names }, sums };
    })
    .filter(({ sums }) => Object.values(sums).some((sum) => sum !== 0));

  const rows = work.map(({ names, sums }): ProjectProfit => {
    // Revenue of 1000 with 400 of labor and 100 of expenses leaves 500, a margin of 50. Without
    // revenue there is nothing to divide by, so the margin is null, even at a loss.
    const profit = profitOf(sums);
    return {
      ...names,
      ...profit,
      margin_pct: sums.revenue > 0 ? Math.round((profit.profit / sums.revenue) * 100) : null,
    };
  });
  // Adds the raw sums, not the finished rows: profit per owner hour must be total profit over
  // total hours, and the rows' ratios can't be added up.
  const totalOf = (name: keyof Sums) => addAmounts(work.map(({ sums }) => sums[name]));
  return {
    rows: rows.sort((a, b) => b.profit! - a.profit!),
    totals: profitOf({
      revenue: totalOf('revenue'),
      labor: totalOf('labor'),
      expenses: totalOf('expenses'),
      ownerTime: totalOf('ownerTime'),
    }),
  };
}

/**
 * A profit of 500 over 8 owner hours gives 62.5 per hour; with no hours that is null instead of a
 * division by 0.
 */
function profitOf({ revenue, labor, expenses, ownerTime }: Sums) {
  const profit = roundToCents(revenue - labor - expenses);
  const owner_hours = toHours(ownerTime);
  return {
    invoiced_revenue: revenue,
    labor_cost: labor,
    expense_cost: expenses,
    profit,
    owner_hours,
    profit_per_owner_hour: owner_hours > 0 ? roundToCents(profit / owner_hours) : null,
  } satisfies Profit;
}
