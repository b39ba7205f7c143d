import { api } from '../api/ApiClient.ts';
import { payoutTotals, profit, projectProfit, workerPayout } from '../records/moneyReports.ts';
import type { Project } from '../records/project.ts';
import { list, maybe, needed, record } from '../records/record.ts';

/** First and last day, "YYYY-MM-DD"; without one, that end is open. */
export interface Period {
  readonly from?: string;
  readonly to?: string;
}

const namedProject = record<Pick<Project, 'id' | 'name'>>({ id: needed, name: '' });

/** What each project earned and cost. For owners. */
export function getProfitPerProject(period: Period, signal?: AbortSignal) {
  return api
    .expecting({ rows: maybe(list(projectProfit)), totals: maybe(profit) })
    .get('reports/profit-per-project', period, signal);
}

/** What is owed for approved tasks with a fixed payout, by worker. For owners. */
export function getWorkerPayouts(filter: Period & { readonly project_id?: Project['id'] }, signal?: AbortSignal) {
  return api
    .expecting({
      rows: maybe(list(workerPayout)),
      projects: maybe(list(namedProject)),
      totals: maybe(payoutTotals),
    })
    .get('reports/worker-payouts', filter, signal);
}
