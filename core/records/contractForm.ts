import { type Contract, contract, type ContractPeriod, type ContractType } from './contract.ts';
import { answer, maybe, record } from './record.ts';

/** A contract as its form holds it and as it is sent: numbers and days are texts as typed, empty for none. */
export interface ContractFormValues {
  readonly name: string;
  readonly type: ContractType;
  readonly amount: string;
  readonly rate: string;
  readonly markup_percent: string;
  readonly markup_amount: string;
  readonly budgeted_hours: string;
  readonly budgeted_amount: string;
  readonly weekly_hours_limit: string;
  readonly start_date: string;
  readonly end_date: string;
  readonly notes: string;
  readonly attachment_url: string;
  readonly attachment_label: string;
  readonly is_default: boolean;
  /** The day on which a changed rate begins; empty for at once. */
  readonly rate_effective_date: string;
  readonly period: ContractPeriod;
  readonly target_margin_pct: string;
  readonly commission_percent: string;
  readonly commission_recipient_type: NonNullable<Contract['commission_recipient_type']> | '';
  readonly commission_recipient_id: string;
  readonly commission_recipient_email: string;
  readonly commission_recipient_name: string;
}

/** What makes the price of a contract. Work at cost has none of its own. */
export const priceFields = {
  hourly: ['rate'],
  at_cost: [],
  retainer: ['rate', 'budgeted_hours'],
  milestone: ['amount'],
  fixed_price: ['amount'],
} as const satisfies Readonly<Record<ContractType, readonly (keyof ContractFormValues)[]>>;

/** Several contracts made at once under one name. */
export interface MilestonesForm {
  readonly name: string;
  readonly milestones: readonly (Pick<Contract, 'type' | 'amount' | 'rate' | 'end_date' | 'notes'> & {
    readonly name: string;
  })[];
}

/** What the server did to save a contract. */
export interface SavedContract {
  readonly contract: Contract;
  /** The contract that carries a changed rate from its day on. */
  readonly new_contract_id?: number;
  /** Timers logged before the change: those that can take the new rate, and those whose rate was set by hand. */
  readonly affected_timers?: AffectedTimers;
}

interface AffectedTimers {
  readonly auto: TimerCount;
  readonly manual: TimerCount;
}

export interface TimerCount {
  readonly count: number;
  readonly hours: number;
  readonly ids: readonly number[];
}

const timerCount = record<TimerCount>({ count: 0, hours: 0, ids: [] });

export const savedContract = answer<SavedContract>({
  contract,
  affected_timers: maybe(record<AffectedTimers>({ auto: timerCount, manual: timerCount })),
});
