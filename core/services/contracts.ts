import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import { type Contract, contract } from '../records/contract.ts';
import { amount, list, maybe, record } from '../records/record.ts';
import type { Timer } from '../records/timer.ts';

/** Usage of a contract in one of its periods. */
export interface PeriodUsage {
  readonly label: string;
  readonly start_date: string;
  readonly is_current: boolean;
  readonly hours: number;
  readonly billable_amount: number | null;
  readonly owner_hours: number;
  readonly owner_amount: number | null;
}

const periods = list(
  record<PeriodUsage>({
    label: '',
    start_date: '',
    is_current: false,
    hours: 0,
    billable_amount: amount,
    owner_hours: 0,
    owner_amount: amount,
  }),
);

/** What a contract allows in each period. */
interface PeriodTarget {
  /** "amount" for money, else hours. */
  readonly type: string;
  readonly value: number | null;
  readonly period: string;
}

export interface ContractHistory {
  readonly bars?: readonly PeriodUsage[];
  /** The same under its older name. */
  readonly months?: readonly PeriodUsage[];
  /** Monthly when absent. */
  readonly bucket_period?: 'monthly' | 'weekly';
  readonly target?: PeriodTarget | null;
}

/** The company's contracts with their usage, of a month ("YYYY-MM") when one is given. */
export function getContracts(month?: string | null) {
  return api.expecting({ contracts: list(contract) }).get('contracts', month ? { month } : {});
}

export function getContractHistory(contractId: Contract['id']) {
  return api
    .expecting<ContractHistory>({
      bars: maybe(periods),
      months: maybe(periods),
      target: maybe(record<PeriodTarget>({ type: '', value: amount, period: '' })),
    })
    .get(apiPath`contracts/${contractId}/history`);
}

/** Applies a changed rate to timers that were logged before the change; answers how many, with how many hours. */
export function applyContractRateRetro(newContractId: Contract['id'], timerIds: readonly Timer['id'][]) {
  return api
    .expecting({ updated: maybe(amount), hours: maybe(amount) })
    .post('contracts/apply-rate-retro', { new_contract_id: newContractId, timer_ids: timerIds }, jsonBody);
}

/** Bills timers to another contract; those already invoiced or reviewed are skipped. */
export function reassignTimersContract(timerIds: readonly Timer['id'][], newContractId: Contract['id']) {
  return api
    .expecting({ updated: maybe(amount), skipped: maybe(amount) })
    .post('timers/reassign-contract', { timer_ids: timerIds, new_contract_id: newContractId }, jsonBody);
}
