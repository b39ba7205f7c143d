import { groupBy } from '#core/lib/groupBy.ts';
import { workerRate } from '#core/lib/workerRate.ts';
import type { Contract } from '#core/records/contract.ts';
import type { InvoiceNumber } from '#core/records/invoice.ts';
import type { Timer } from '#core/records/timer.ts';
import type { ContractHead, InvoiceableContract } from '#core/services/timerLists.ts';
import { clientAmount } from './sumTimers.ts';

/** The time of a contract that isn't billed by the hour. */
export interface ContractGroup {
  readonly id: Contract['id'];
  readonly type: string | null;
  readonly name: string | null;
  /** What the contract itself costs the client, whatever its time. */
  readonly amount: number;
  /** What it brings: its amount, or that of its time while it has none. */
  readonly worth: number;
  readonly project_id: string | null;
  readonly project_name: string | null;
  readonly client_id: string | null;
  readonly client_name: string | null;
  /** The invoice that has billed the amount. */
  readonly invoiced_invoice_id: InvoiceNumber | null;
  readonly timers: readonly Timer[];
  /** Somebody has worked for it, in this period or another. */
  readonly isBegun: boolean;
  readonly hours: number;
  /** What the workers earn with it. */
  readonly cost: number;
}

export interface GroupedTimers {
  readonly groups: readonly ContractGroup[];
  /** All others, in their order. */
  readonly hourly: readonly Timer[];
}

/** Parts the time that is billed by the hour from that of contracts, which are there without time as well. */
export function groupTimersByContract(
  timers: readonly Timer[],
  contracts: readonly InvoiceableContract[],
  /** By the contract's id. */
  heads: Readonly<Record<string, Pick<ContractHead, 'hours_total'>>> = {},
): GroupedTimers {
  const timersOf = groupBy(timers, pricedContract);
  const told = new Map(contracts.map((contract) => [contract.id, contract]));
  const ids = new Set([...timersOf.keys(), ...told.keys()].filter((id) => id !== undefined));
  return {
    groups: [...ids].sort((a, b) => a - b).map((id) => groupOf(id, timersOf.get(id) ?? [], told.get(id), heads[id])),
    hourly: timersOf.get(undefined) ?? [],
  };
}

/** The contract whose own price covers a timer. */
export function pricedContract(timer: Timer): Contract['id'] | undefined {
  const { effective_contract_id, contract_id, project_contract_id, contract_type } = timer;
  const id = effective_contract_id || contract_id || project_contract_id;
  return id && contract_type && contract_type !== 'hourly' ? id : undefined;
}

function groupOf(
  id: Contract['id'],
  timers: readonly Timer[],
  contract: InvoiceableContract | undefined,
  head: Pick<ContractHead, 'hours_total'> | undefined,
): ContractGroup {
  const first = timers[0];
  const { type, name, amount } = first
    ? { type: first.contract_type, name: first.contract_name, amount: first.contract_amount }
    : contract!;
  const { project_id, project_name, client_id, client_name } = first ?? contract!;
  const sum = (of: (timer: Timer) => number) => timers.reduce((total, timer) => total + of(timer), 0);
  return {
    id,
    type,
    name,
    amount: amount ?? 0,
    worth: amount || sum((timer) => (timer.is_billable ? clientAmount(timer) : 0)),
    project_id,
    project_name: project_name ?? null,
    client_id,
    client_name: client_name ?? null,
    invoiced_invoice_id: contract?.invoiced_invoice_id || null,
    timers,
    isBegun: timers.length > 0 || Boolean(head?.hours_total),
    hours: sum((timer) => timer.invoice_time_rounded ?? 0),
    cost: sum((timer) => workerRate(timer) * (timer.invoice_time_rounded ?? 0)),
  };
}
