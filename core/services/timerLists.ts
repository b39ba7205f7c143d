import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import type { Id } from '../lib/sameId.ts';
import type { Client } from '../records/client.ts';
import type { Contract } from '../records/contract.ts';
import type { InvoiceNumber } from '../records/invoice.ts';
import type { Project } from '../records/project.ts';
import { amount, answer, byKey, list, maybe, needed, neededNumber, record } from '../records/record.ts';
import { type Timer, timer } from '../records/timer.ts';
import { type TimesheetPayment, timesheetPayment } from '../records/timesheetPayment.ts';

/** Which timers a report lists. "0" among the ids stands for all; days are "YYYY-MM-DD". */
export interface TimerFilter {
  readonly client?: readonly Client['id'][];
  readonly project?: readonly Project['id'][];
  /** Company user ids, texts when they come from the address. */
  readonly user?: readonly Id[];
  /** The chosen ones are left out instead. */
  readonly not_client?: boolean;
  readonly not_project?: boolean;
  readonly not_user?: boolean;
  readonly start?: string;
  readonly use_start_date?: false;
  readonly end?: string;
  readonly use_end_date?: false;
  readonly anytime?: boolean;
  readonly show_paid?: boolean;
}

export interface InvoiceableFilter extends TimerFilter {
  readonly show_invoiced?: boolean;
  readonly show_reviewed?: 0 | 1;
  /** Days begin and end in the person's own time zone. */
  readonly personal_tz?: 1;
}

/** The payable time of a period. */
export interface PayablePeriod extends Pick<
  TimerFilter,
  'start' | 'end' | 'user' | 'not_user' | 'anytime' | 'show_paid'
> {
  readonly is_invoiced: true;
}

export type PayableFilter =
  | PayablePeriod
  /** The timers that one payment paid. */
  | { readonly payment_id: TimesheetPayment['id'] };

/** Timers of the same choice from before the period. */
export interface EarlierTimers {
  readonly count: number;
  readonly total_hours: number;
}

/** A contract billed otherwise than by the hour. */
export interface InvoiceableContract extends Pick<
  Contract,
  'id' | 'type' | 'name' | 'amount' | 'rate' | 'client_name' | 'project_name' | 'project_id' | 'client_id'
> {
  /** The invoice that billed its amount already. */
  readonly invoiced_invoice_id: InvoiceNumber | null;
}

/** A contract as the head of its timers. */
export type ContractHead = Pick<
  Contract,
  'id' | 'name' | 'type' | 'rate' | 'client_id' | 'client_name' | 'client_color' | 'project_name' | 'project_acronym'
> &
  /** All that was tracked for it, also before the period. */
  Partial<Pick<Contract, 'hours_total'>>;

export interface ContractProgress {
  readonly color: 'danger' | 'warning' | (string & {});
  readonly label: string;
  /** 0 to 100. */
  readonly pct: number;
}

const earlierTimers = record<EarlierTimers>({ count: 0, total_hours: 0 });

export function getInvoiceableTimers(filter: InvoiceableFilter, signal?: AbortSignal) {
  return api
    .expecting({
      timers: list(timer),
      past_uninvoiced: maybe(earlierTimers),
      /** Reviewed time of the period that waits for an invoice, while the filter leaves it out. */
      hidden_reviewed: maybe(earlierTimers),
      contracts: maybe(list(record<InvoiceableContract>({ id: neededNumber, type: needed, amount, rate: amount }))),
      /** By contract id, as the next one. */
      contract_meta: maybe(
        byKey(record<ContractHead>({ id: neededNumber, type: needed, rate: amount, hours_total: maybe(amount) })),
      ),
      contract_progress: maybe(byKey(record<ContractProgress>({ color: '', label: '', pct: 0 }))),
      /** Dollars of voided invoices in the period. */
      voided_amount: maybe(amount),
    })
    .post('invoiceable-timers', filter, {}, signal);
}

export function getPayableTimers(filter: PayableFilter, signal?: AbortSignal) {
  return api
    .expecting({ timers: list(timer), past_uninvoiced: maybe(earlierTimers), payments: list(timesheetPayment) })
    .post('payable-timers', filter, {}, signal);
}

/** Marks a timer as reviewed by somebody, or by nobody. */
export function setTimerReviewer(
  review: Pick<Timer, 'reviewed_by_company_user_id'> & { readonly timer_id: Timer['id'] },
  signal?: AbortSignal,
) {
  return api.post('review_timer', review, jsonBody, signal);
}

export function markTimersReviewed(timers: readonly Timer['id'][]) {
  return api.post('timers/markreviewed', { timers }, jsonBody);
}

type Tracked = { readonly duration: number };

/** Seconds tracked on each of the last days, by the whole text of its `date`. */
export interface DaysReport {
  readonly days: readonly { readonly date: string }[];
  /** By company user id. */
  readonly userDays: Readonly<Record<string, Readonly<Record<string, Tracked>>>>;
  /** By everybody. */
  readonly adminDays: Readonly<Record<string, Tracked>>;
}

const tracked = byKey(record<Tracked>({ duration: 0 }));

const daysReport = answer<DaysReport>({
  days: list(record<DaysReport['days'][number]>({ date: needed })),
  userDays: byKey(tracked),
  adminDays: tracked,
});

export function getDays(signal?: AbortSignal) {
  return api.expecting(daysReport).get('days', {}, signal);
}
