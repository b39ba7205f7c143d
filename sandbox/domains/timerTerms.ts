/*
 * Works out what a timer belongs to and what its hour costs the client. The timer leads to task,
 * project, client and worker; project and client lead to the running contracts, of which one is
 * chosen, and its rate on the timer's day or a default gives the price. It only reads the records.
 */
import type { ClientRow } from '../demo/clients.ts';
import type { ContractRateRow, ContractRow } from '../demo/contracts.ts';
import type { CompanyUserRow } from '../demo/people.ts';
import type { ProjectRow } from '../demo/projects.ts';
import type { TaskRow } from '../demo/tasks.ts';
import type { TimerRow } from '../demo/timers.ts';
import type { Records } from '../records.ts';

/** What a timer belongs to, and on which terms it is billed. */
export interface TimerTerms {
  readonly task: TaskRow | undefined;
  readonly project: ProjectRow | undefined;
  readonly client: ClientRow | undefined;
  readonly worker: CompanyUserRow;
  readonly contract: ContractRow | undefined;
  /** The contract's on the timer's day. */
  readonly price: ContractRateRow | undefined;
  /** Dollars an hour for the client, while the timer has no rate of its own. */
  readonly clientRate: number | null;
}

export function timerTerms(timer: TimerRow, records: Records): TimerTerms {
  const task = records.tasks.find((row) => row.id === timer.task_id);
  const project = records.projects.find((row) => row.id === timer.project_id);
  // The project's client wins over the one stored on the timer, which counts only when the project
  // is missing or has no client.
  const client = records.clients.find((row) => row.id === (project?.client_id ?? timer.client_id));
  const worker = records.companyUsers.find((row) => row.id === timer.company_user_id)!;

  const active = activeContracts({ project_id: project?.id, client_id: client?.id }, records);
  // The timer's own contract is looked up among all contracts, so it holds even after it has
  // ended. The task's contract and the default must still be running; of several defaults the
  // first wins, hence the project's before the client's.
  const contract =
    records.contracts.find((row) => row.id === timer.contract_id) ??
    active.find((row) => row.id === task?.project_contract_id) ??
    active.find((row) => row.is_default);
  const price = priceOn(timer.report_at.slice(0, 10), contract?.rates ?? []);
  // An at-cost contract follows the worker's rate and ignores its own price list. Elsewhere the
  // first rate that isn't null wins, so a rate of 0 stands.
  const clientRate =
    contract?.type === 'at_cost'
      ? atCost(contract, timer.user_rate ?? worker.default_user_rate)
      : (price?.rate ?? project?.default_client_rate ?? client?.default_client_rate ?? null);
  return { task, project, client, worker, contract, price, clientRate };
}

/** The running contracts that hold somewhere: the project's own first, then the client's, then those of who pays. */
export function activeContracts(
  { project_id, client_id }: { readonly project_id?: string | null; readonly client_id?: string | null },
  { clients, contracts, excludedContracts }: Records,
): ContractRow[] {
  const payer = clients.find((row) => row.id === client_id)?.billable_client_id;
  const isExcluded = ({ id }: ContractRow) =>
    excludedContracts.some((row) => row.contract_id === id && row.project_id === project_id);
  // Missing owners are dropped first. A contract with a project belongs to that project alone and
  // isn't found through its client.
  return [project_id, client_id, payer]
    .filter((owner) => owner)
    .flatMap((owner) => contracts.filter((row) => (row.project_id ?? row.client_id) === owner))
    .filter((row) => (!row.status || row.status === 'active') && !isExcluded(row));
}

/**
 * The rates must be sorted by start_date, oldest first. With rates from 2026-01-01 and 2026-03-01,
 * the day 2026-02-10 gets the first; a day before both gets the first too, and an empty list gives
 * undefined.
 */
export function priceOn(day: string, rates: readonly ContractRateRow[]): ContractRateRow | undefined {
  return rates.findLast((row) => row.start_date <= day) ?? rates[0];
}

/** Seconds as hours, to the nearest hundredth. */
export function toHours(seconds: number): number {
  // 5000 seconds / 36 is 138.9, rounded to 139, which makes 1.39 hours.
  return Math.round(seconds / 36) / 100;
}

/**
 * Calculates in cents: a rate of 40 with 10 percent and 5 on top is 40 * 110 + 500 = 4900, so 49.
 * A rate of null or 0 is returned as it is.
 */
function atCost({ markup_percent, markup_amount }: ContractRow, workerRate: number | null): number | null {
  return workerRate && Math.round(workerRate * (100 + (markup_percent ?? 0)) + (markup_amount ?? 0) * 100) / 100;
}
