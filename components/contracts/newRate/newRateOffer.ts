import type { Contract } from '#core/records/contract.ts';
import type { ContractFormValues, SavedContract, TimerCount } from '#core/records/contractForm.ts';
import { valueOf } from '../form/contractForm.ts';
import { rateSince } from './rateSince.ts';

/** Time that was tracked since a new rate's day and still has the old one. */
export interface NewRateOffer {
  /** That carries the new rate. */
  readonly contractId: Contract['id'];
  /** Dollars an hour. */
  readonly rate: number;
  /** "YYYY-MM-DD" */
  readonly since: string;
  /** Can take the new rate. */
  readonly auto: TimerCount;
  /** Has a rate that somebody set by hand, and keeps it. */
  readonly manual: TimerCount;
}

/** What a save leaves to decide; nothing when no time is concerned. `form` is what was saved. */
export function newRateOffer(
  { contract, new_contract_id: contractId = contract.id, affected_timers: affected }: SavedContract,
  form: ContractFormValues,
): NewRateOffer | undefined {
  if (!affected || (affected.auto.count === 0 && affected.manual.count === 0)) return undefined;
  // A rate without a day of its own begins at once, which is the company's day.
  const since = form.rate_effective_date || rateSince(contract);
  return { ...affected, contractId, rate: valueOf(form.rate) || 0, since };
}
