import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import { exactAmounts } from '../lib/exactAmounts.ts';
import type { Contract } from '../records/contract.ts';
import type { Timer } from '../records/timer.ts';

/** Usage of a contract in one of its periods. */
export interface PeriodUsage {
  readonly label: string;
  readonly start_date: string;
  readonly is_current: boolean;
  readonly hours: number;
  readonly billable_amount: number;
  readonly owner_hours: number;
  readonly owner_amount: number;
}

export interface ContractHistory {
  readonly bars?: readonly PeriodUsage[];
  /** The same under its older name. */
  readonly months?: readonly PeriodUsage[];
  /** Monthly when absent. */
  readonly bucket_period?: 'monthly' | 'weekly';
  /** Of type "amount" for money, else hours. */
  readonly target?: { readonly type: string; readonly value: number; readonly period: string } | null;
}

/** The company's contracts with their usage, of a month ("YYYY-MM") when one is given. */
export function getContracts(month?: string | null) {
  return api.get<{ contracts: Contract[] }>('contracts', month ? { month } : {}).then(exactAmounts);
}

export function getContractHistory(contractId: Contract['id']) {
  return api.get<ContractHistory>(apiPath`contracts/${contractId}/history`).then(exactAmounts);
}

/** Applies a changed rate to timers that were logged before the change; answers how many, with how many hours. */
export function applyContractRateRetro(newContractId: Contract['id'], timerIds: readonly Timer['id'][]) {
  return api
    .post<{ updated: number; hours: number }>(
      'contracts/apply-rate-retro',
      { new_contract_id: newContractId, timer_ids: timerIds },
      jsonBody,
    )
    .then(exactAmounts);
}

/** Bills timers to another contract; those already invoiced or reviewed are skipped. */
export function reassignTimersContract(timerIds: readonly Timer['id'][], newContractId: Contract['id']) {
  return api.post<{ updated: number; skipped: number }>(
    'timers/reassign-contract',
    { timer_ids: timerIds, new_contract_id: newContractId },
    jsonBody,
  );
}
