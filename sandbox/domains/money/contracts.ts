/*
 * Turns stored contracts into the records that answers carry, and works out how much of each is
 * used and invoiced. contractTime first gathers a contract's timers as days, seconds and cents;
 * usage, hoursIn and the price history then cut that one list into weeks, months and price
 * periods. Days are ISO text on the company's calendar, so they compare as strings. Amounts are
 * added up in cents and rounded once at the end. Whoever isn't an admin still gets the hours, but
 * no money.
 */
import type { Contract, ContractUsage } from '#core/records/contract.ts';
import type { Call } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { daysFrom } from '../../daysFrom.ts';
import type { Records } from '../../records.ts';
import { companyZone, dayIn } from '../../zones.ts';
import { timerTerms, toHours } from '../time/timerTerms.ts';
import type { ContractRow } from './contractRecords.ts';
import { priceOn } from './contractScope.ts';
import { invoiceLines, subtotal } from './invoices.ts';

type Reader = Pick<Call, 'records' | 'me' | 'clock'>;

/** The contracts of the company's clients and projects. */
export function companyContracts({ records, me }: Pick<Call, 'records' | 'me'>): ContractRow[] {
  // Ids of clients and projects share one set, which works as long as no id occurs in both tables.
  const places = new Set([
    ...records.clients.filter((row) => row.company_id === me.company_id).map(({ id }) => id),
    ...records.projects.filter((row) => row.owner_company_id === me.company_id).map(({ id }) => id),
  ]);
  // The project decides before the client: a contract on another company's project is left out,
  // even if its client is ours.
  return records.contracts.filter((row) => places.has(row.project_id ?? row.client_id ?? ''));
}

/** A contract as answers carry it, with its usage up to now. Money is for owners. */
export function contractRecord({ rates, ...row }: ContractRow, call: Reader): Contract {
  const { records, me, clock } = call;
  const today = dayIn(companyZone(records, me), serverTime(clock.now()));
  const project = records.projects.find(({ id }) => id === row.project_id);
  // The client of the project goes before the one on the contract's own row.
  const client = records.clients.find(({ id }) => id === (project?.client_id ?? row.client_id));
  const time = contractTime(row.id, call);
  const contract: Contract = {
    ...row,
    scope: row.project_id ? 'project' : 'client',
    client_id: client?.id ?? null,
    client_name: client?.name ?? null,
    client_color: client?.color ?? null,
    project_name: project?.name ?? null,
    project_acronym: project?.acronym ?? null,
    start_date: rates[0]?.start_date ?? null,
    rate: priceOn(today, rates)?.rate ?? null,
    amount: priceOn(today, rates)?.amount ?? null,
    rate_effective_date: rates.find((price) => price.start_date > today)?.start_date ?? null,
    rate_history: rates.map((price, place) => {
      // Prices have to be in order of start_date, as each ends the day before the next one starts.
      // With prices from 2026-01-01 and 2026-07-01, the first ends on 2026-06-30 and the last
      // stays open.
      const next = rates[place + 1]?.start_date;
      // The first price has place 0, so its own start_date is no lower bound for its hours.
      return {
        ...price,
        end_date: next ? dayBefore(next) : null,
        hours_used: hoursIn(time, place ? price.start_date : '', next),
      };
    }),
    hours_total: hoursIn(time),
    ...usage(time, today),
    invoiced_amount: invoicedAmount(row.id, records),
  };
  // Spread last, because the nulls must overwrite the figures reckoned above.
  return me.user_role === 'admin' ? contract : { ...contract, ...WITHOUT_MONEY };
}

/** What a contract has used up to now. Time that is still running counts when it stops. */
export function contractUsage(contractId: number, call: Reader): Required<ContractUsage> {
  const today = dayIn(companyZone(call.records, call.me), serverTime(call.clock.now()));
  const used = usage(contractTime(contractId, call), today);
  return call.me.user_role === 'admin' ? used : { ...used, amount_used: null };
}

/** What a contract allows for a week, a month or as a whole, in hours or dollars, and how much of it is used. */
export function contractLimit(contract: Contract): { limit: number | null; used: number; unit: 'h' | '$' } {
  const { type, period, hours_used, hours_this_week, hours_this_month, amount_used } = contract;
  const isFixed = period === 'fixed' || type === 'fixed_price' || type === 'milestone';
  // A weekly limit goes before the budget, and a limit of 0 counts as none.
  if (contract.weekly_hours_limit) {
    return { limit: contract.weekly_hours_limit, used: hours_this_week ?? 0, unit: 'h' };
  }
  // Without the right to see money budgeted_amount is null, so a fixed contract falls through to
  // its hours.
  if (isFixed && contract.budgeted_amount) {
    return { limit: contract.budgeted_amount, used: amount_used ?? 0, unit: '$' };
  }
  // A contract that is neither fixed nor weekly, with 40 budgeted hours and 12 used this month,
  // gives 40, 12 and 'h'.
  const hours = isFixed ? hours_used : period === 'weekly' ? hours_this_week : hours_this_month;
  return { limit: contract.budgeted_hours, used: hours ?? 0, unit: 'h' };
}

interface TrackedTime {
  /** On the company's calendar. */
  readonly day: string;
  readonly seconds: number;
  /** What it bills; 0 when it isn't billable. */
  readonly cents: number;
}

/**
 * Goes by the contract that timerTerms finds for each timer, not by a field of the timer itself.
 */
function contractTime(contractId: number, { records, me }: Reader): TrackedTime[] {
  const zone = companyZone(records, me);
  return records.timers
    .map((timer) => ({ timer, terms: timerTerms(timer, records) }))
    .filter(({ terms }) => terms.contract?.id === contractId)
    .map(({ timer, terms }) => {
      // The timer's own rate goes before that of its terms, and ?? lets a rate of 0 stand. Half an
      // hour at $90 makes 4500 cents.
      const rate = timer.is_billable ? (timer.client_rate ?? terms.clientRate ?? 0) : 0;
      return {
        day: dayIn(zone, timer.report_at),
        seconds: timer.duration,
        cents: rate * toHours(timer.duration) * 100,
      };
    });
}

function usage(time: readonly TrackedTime[], today: string): Required<ContractUsage> {
  // A date alone is read as midnight UTC, so the weekday must be asked in UTC too.
  const days = daysFrom(new Date(today));
  // On Wednesday 2026-08-05 this is (3 + 6) % 7 = 2, so the week runs from 08-03 up to, and
  // without, 08-10. A Sunday gives 6 and still belongs to the week before.
  const weekday = (new Date(today).getUTCDay() + 6) % 7; // Monday is 0
  const [monday, month] = [days.day(-weekday), days.inMonth(0, 1)];
  return {
    hours_used: hoursIn(time),
    hours_this_week: hoursIn(time, monday, days.day(7 - weekday)),
    hours_last_week: hoursIn(time, days.day(-7 - weekday), monday),
    hours_this_month: hoursIn(time, month, days.inMonth(1, 1)),
    hours_last_month: hoursIn(time, days.inMonth(-1, 1), month),
    amount_used: Math.round(time.reduce((sum, { cents }) => sum + cents, 0)) / 100,
  };
}

/** Hours from a day on, up to and without another. */
function hoursIn(time: readonly TrackedTime[], from = '', until = '9999'): number {
  // The default end '9999' sorts after the days of four-digit years, so leaving it out sets no
  // end.
  const within = time.filter(({ day }) => day >= from && day < until);
  return toHours(within.reduce((sum, { seconds }) => sum + seconds, 0));
}

/**
 * A new money field of Contract has to be added here as well, or everybody gets to see it. The
 * type check catches misspelt names, not absent ones.
 */
const WITHOUT_MONEY = {
  rate: null,
  amount: null,
  markup_percent: null,
  markup_amount: null,
  budgeted_amount: null,
  target_margin_pct: null,
  commission_percent: null,
  commission_recipient_type: null,
  commission_recipient_id: null,
  commission_recipient_email: null,
  commission_recipient_name: null,
  amount_used: null,
  invoiced_amount: null,
  rate_history: [],
} satisfies Partial<Contract>;

function invoicedAmount(id: number, records: Records): number {
  // Cents keep fractions from piling up: 0.1 and 0.2 become 10 + 20 = 30, which is 0.3 exactly.
  // Voided invoices don't count.
  const cents = records.invoices
    .filter((invoice) => invoice.status !== 'voided')
    .map(
      ({ invoice_id }) => subtotal(invoiceLines(invoice_id, records).filter((line) => line.contract_id === id)) * 100,
    );
  return Math.round(cents.reduce((sum, amount) => sum + amount, 0)) / 100;
}

function dayBefore(day: string): string {
  // Both steps are in UTC, where a day has 86,400,000 ms, so a change of the clocks can't shift
  // the result: 2026-03-01 gives 2026-02-28.
  return new Date(Date.parse(day) - 86_400_000).toISOString().slice(0, 10);
}
