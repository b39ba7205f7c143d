import { roundToCents } from '#core/lib/money.ts';
import type { Records } from '../../records.ts';
import { dayIn } from '../../zones.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';
import type { ClientRow } from '../company/clientRecords.ts';
import { contractOn } from '../contracts/contractOn.ts';
import type { ContractRow } from '../contracts/contractRecords.ts';
import { contractsOf, type DayPrice, isExcluded, priceOn } from '../contracts/contractScope.ts';
import { moneyZoneOf } from '../money/moneyPeriod.ts';
import type { ProjectRow } from '../projects/projectRecords.ts';
import type { TaskRow } from '../tasks/taskRecords.ts';
import type { TimerRow } from './timerRecords.ts';

/** What a timer belongs to, and on which terms it is billed. */
export interface TimerTerms {
  readonly task: TaskRow | undefined;
  readonly project: ProjectRow | undefined;
  readonly client: ClientRow | undefined;
  readonly worker: CompanyUserRow;
  readonly contract: ContractRow | undefined;
  /** The contract's on the timer's day. */
  readonly price: DayPrice | undefined;
  /** Dollars an hour for the client, while the timer has no rate of its own. */
  readonly clientRate: number | null;
  /** The same as it was agreed, without the company's factor on AI-assisted time. */
  readonly agreedRate: number | null;
  /** The contract, project or client that sets this rate, with the factor on it. */
  readonly clientRateSource: string | null;
  /** Dollars an hour for the worker, while the timer has no rate of its own. */
  readonly workerRate: number | null;
}

/** With `asBilled` they are those of its invoice, also where that was voided. */
export function timerTerms(timer: TimerRow, records: Records, asBilled = false): TimerTerms {
  const task = records.tasks.find((row) => row.id === timer.task_id);
  const project = records.projects.find((row) => row.id === timer.project_id);
  const client = records.clients.find((row) => row.id === (project?.client_id ?? timer.client_id));
  const worker = records.companyUsers.find((row) => row.id === timer.company_user_id)!;

  const zone = moneyZoneOf(worker.company_id, records);
  const day = dayIn(zone, timer.report_at);
  const contract =
    ownContract(timer, records, asBilled) ??
    contractOn(day, { project, client, chosen: task?.project_contract_id }, zone, records);
  const price = contract && chargeOn(day, contract);
  const isMine = (row: { readonly company_user_id: number }) => row.company_user_id === worker.id;
  const workerRate =
    timer.paid_rate ??
    records.projectUsers.find((row) => isMine(row) && row.project_id === project?.id)?.default_user_rate ??
    records.clientUsers.find((row) => isMine(row) && row.client_id === client?.id)?.default_user_rate ??
    worker.default_user_rate;

  const kept = contract?.kept_rates[timer.id];
  const byContract = { name: contract?.name, rate: kept === undefined ? (price?.rate ?? null) : kept };
  const [source] =
    price?.type === 'at_cost'
      ? [{ ...byContract, rate: atCost(contract!, timer.user_rate ?? workerRate) }]
      : [
          byContract,
          { name: project?.name, rate: project?.default_client_rate ?? null },
          { name: client?.name, rate: client?.default_client_rate ?? null },
        ].filter(({ rate }) => rate !== null);
  const agreedRate = source?.rate ?? null;
  const factor = timer.is_ai_assisted ? aiFactor(worker, records) : 1;
  return {
    task,
    project,
    client,
    worker,
    contract,
    price,
    // To the cent, since invoices say hours × rate.
    clientRate: agreedRate === null || factor === 1 ? agreedRate : roundToCents(agreedRate * factor),
    agreedRate,
    clientRateSource: (source?.name && (factor === 1 ? source.name : `${source.name} × ${factor}`)) ?? null,
    workerRate,
  };
}

/** The contract that a timer names. A deleted one stays for what it has billed. */
function ownContract(
  { contract_id, invoice_id }: TimerRow,
  { contracts, invoices }: Records,
  asBilled: boolean,
): ContractRow | undefined {
  const contract = contract_id === null ? undefined : contracts.find(({ id }) => id === contract_id);
  if (!contract?.deleted_at || asBilled) return contract;
  return invoices.some((row) => row.invoice_id === invoice_id && row.status !== 'voided') ? contract : undefined;
}

/** What time costs under a contract. After the last month of a retainer that is its hourly rate, since no fee covers it. */
function chargeOn(day: string, contract: ContractRow): DayPrice {
  const price = priceOn(day, contract);
  const isPaid = price.type !== 'retainer' || day.slice(0, 7) <= (contract.end_date ?? '9999').slice(0, 7);
  return isPaid ? price : { ...price, type: 'hourly', amount: null };
}

/** Where a timer leads. One of a deleted project keeps its names and terms, and leads nowhere. */
export function linksOf(
  { task_id, project_id }: TimerRow,
  { project }: TimerTerms,
): Pick<TimerRow, 'task_id' | 'project_id'> {
  return project?.deleted_at ? { task_id: null, project_id: null } : { task_id, project_id };
}

/** Whether a contract is one of those that hold where a timer belongs. */
export function canBill(contractId: number | null, timer: TimerRow, records: Records): boolean {
  const { project, client } = timerTerms(timer, records);
  const place = { project_id: project?.id, client_id: client?.id };
  return contractsOf(place, records).some((row) => row.id === contractId && !isExcluded(row, place, records));
}

/** Seconds as hours, to the nearest hundredth. */
export function toHours(seconds: number): number {
  return Math.round(seconds / 36) / 100;
}

/** The same for all of some tracked time. */
export function hoursOf(time: readonly Pick<TimerRow, 'duration'>[]): number {
  return toHours(time.reduce((sum, { duration }) => sum + duration, 0));
}

/** What the company makes of the rate of AI-assisted time. */
const aiFactor = ({ company_id }: CompanyUserRow, { companies }: Records) =>
  companies.find(({ id }) => id === company_id)?.settings.ai_time_multiplier ?? 1;

function atCost({ markup_percent, markup_amount }: ContractRow, workerRate: number | null): number | null {
  return workerRate && roundToCents(workerRate * (1 + (markup_percent ?? 0) / 100) + (markup_amount ?? 0));
}
