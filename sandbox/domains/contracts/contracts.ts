import { subtotal } from '#core/lib/invoices/invoiceTotal.ts';
import { addAmounts, roundToCents } from '#core/lib/money.ts';
import type { Contract, ContractUsage } from '#core/records/contract.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import type { Call } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { daysFrom } from '../../daysFrom.ts';
import { remember } from '../../remember.ts';
import { dayIn, startOfDay } from '../../zones.ts';
import { invoiceLines } from '../invoices/invoiceLines.ts';
import { moneyZone } from '../money/moneyPeriod.ts';
import type { TimerRow } from '../time/timerRecords.ts';
import { hoursOf, timerTerms, toHours } from '../time/timerTerms.ts';
import type { ContractRow } from './contractRecords.ts';
import { priceOn } from './contractScope.ts';

type Reader = Pick<Call, 'records' | 'me' | 'clock'>;

/** The contracts of the company's clients and projects. */
export function companyContracts({ records, me }: Pick<Call, 'records' | 'me'>): ContractRow[] {
  const places = new Set([
    ...records.clients.filter((row) => row.company_id === me.company_id).map(({ id }) => id),
    ...records.projects.filter((row) => row.owner_company_id === me.company_id).map(({ id }) => id),
  ]);
  return records.contracts.filter((row) => !row.deleted_at && places.has(row.project_id ?? row.client_id ?? ''));
}

/** A contract as answers carry it, with its usage up to now. Money is for owners. */
export const contractRecord = (row: ContractRow, call: Reader): Contract => contractReader(call)(row);

/**
 * The same for many contracts: what they have in common is looked up once. With a day, "YYYY-MM-DD", their usage is that
 * of its end.
 */
export function contractReader(call: Reader, usedBy?: string): (row: ContractRow) => Contract {
  const { records, me } = call;
  const today = companyToday(call);
  const projects = new Map(records.projects.map((project) => [project.id, project]));
  const clients = new Map(records.clients.map((client) => [client.id, client]));
  const timeOf = timeReader(call, usedBy);
  const usageOf = usageReader(call, usedBy);
  const invoiced = invoicedAmounts(records);
  return (stored) => {
    const {
      rates,
      deleted_at: _deleted,
      kept_rates: _kept,
      default_steps: _steps,
      former_default: _former,
      ...row
    } = stored;
    const { type, period, rate, amount } = priceOn(today, stored);
    const project = projects.get(row.project_id ?? '');
    const client = clients.get(project?.client_id ?? row.client_id ?? '');
    const { hours } = timeOf(row.id);
    const contract: Contract = {
      ...row,
      scope: row.project_id ? 'project' : 'client',
      client_id: client?.id ?? null,
      client_name: client?.name ?? null,
      client_color: client?.color ?? null,
      project_name: project?.name ?? null,
      project_acronym: project?.acronym ?? null,
      start_date: rates[0]?.start_date ?? null,
      type,
      period,
      rate,
      amount,
      rate_effective_date: rates.find((price) => price.start_date > today)?.start_date ?? null,
      rate_history: rates.map((price, place) => {
        const next = rates[place + 1]?.start_date;
        return {
          ...price,
          type: price.type ?? type,
          period: price.period ?? row.period,
          end_date: next ? dayBefore(next) : null,
          hours_used: hours(place ? price.start_date : undefined, next),
        };
      }),
      hours_total: hours(),
      ...usageOf(stored),
      invoiced_amount: invoiced.get(row.id) ?? 0,
    };
    return me.user_role === 'admin' ? contract : { ...contract, ...WITHOUT_MONEY };
  };
}

/** What a contract has used up to now. Time that is still running counts when it stops. */
export function contractUsage(contractId: number, call: Reader): Required<ContractUsage> {
  const used = usageReader(call)(call.records.contracts.find(({ id }) => id === contractId)!);
  return call.me.user_role === 'admin' ? used : { ...used, amount_used: null };
}

/** What a contract allows for a week, a month or as a whole, in hours or dollars, and how much of it is used. */
export function contractLimit(contract: Contract): { limit: number | null; used: number; unit: 'h' | '$' } {
  const { type, period, hours_used, hours_this_week, hours_this_month, amount_used } = contract;
  const isFixed = period === 'fixed' || type === 'fixed_price' || type === 'milestone';
  if (contract.weekly_hours_limit) {
    return { limit: contract.weekly_hours_limit, used: hours_this_week ?? 0, unit: 'h' };
  }
  if (isFixed && contract.budgeted_amount) {
    return { limit: contract.budgeted_amount, used: amount_used ?? 0, unit: '$' };
  }
  const hours = isFixed ? hours_used : period === 'weekly' ? hours_this_week : hours_this_month;
  return { limit: contract.budgeted_hours, used: hours ?? 0, unit: 'h' };
}

type TrackedTime = Pick<TimerRow, 'report_at' | 'duration' | 'company_user_id'> & {
  /** What it bills, not rounded; 0 when it isn't billable. */
  readonly dollars: number;
};

/** All tracked time, by the id of the contract that bills it. */
export const timeByContract = remember((records) => {
  const byContract = new Map<number | undefined, TrackedTime[]>();
  for (const timer of records.timers) {
    const { contract, clientRate } = timerTerms(timer, records);
    const { report_at, duration, company_user_id, is_billable, client_rate } = timer;
    const rate = is_billable ? (client_rate ?? clientRate ?? 0) : 0;
    const time = byContract.get(contract?.id) ?? [];
    time.push({ report_at, duration, company_user_id, dollars: rate * toHours(duration) });
    byContract.set(contract?.id, time);
  }
  return byContract;
});

function usageReader(call: Reader, usedBy?: string): (contract: ContractRow) => Required<ContractUsage> {
  const today = companyToday(call);
  const days = daysFrom(new Date(usedBy ?? today));
  const week = [days.inWeek(0, 0), days.inWeek(1, 0)] as const;
  const month = [days.inMonth(0, 1), days.inMonth(1, 1)] as const;
  const timeOf = timeReader(call, usedBy);
  return (contract) => {
    const { within, hours } = timeOf(contract.id);
    const { type, period } = priceOn(today, contract);
    // A budget at cost holds for each period.
    const budgeted = type !== 'at_cost' || period === 'fixed' ? [] : period === 'weekly' ? week : month;
    return {
      hours_used: hours(),
      hours_this_week: hours(...week),
      hours_last_week: hours(days.inWeek(-1, 0), week[0]),
      hours_this_month: hours(...month),
      hours_last_month: hours(days.inMonth(-1, 1), month[0]),
      amount_used: dollarsOf(within(...budgeted)),
    };
  };
}

/** A contract's time, up to the end of a day when one is given. It is counted from a day of the company's calendar on, up to and without another. */
function timeReader(call: Reader, usedBy?: string) {
  const zone = moneyZone(call);
  const all = timeByContract(call.records);
  const end = usedBy ? startOfDay(zone, dayAfter(usedBy)) : '9999';
  return (contractId: number) => {
    const time = (all.get(contractId) ?? []).filter(({ report_at }) => report_at < end);
    const within = (from?: string, until?: string) => {
      if (time.length === 0) return time;
      const start = from ? startOfDay(zone, from) : '';
      const stop = until ? startOfDay(zone, until) : '9999';
      return time.filter(({ report_at }) => report_at >= start && report_at < stop);
    };
    return { within, hours: (from?: string, until?: string) => hoursOf(within(from, until)) };
  };
}

export const dollarsOf = (time: readonly TrackedTime[]) =>
  roundToCents(time.reduce((sum, { dollars }) => sum + dollars, 0));

export const companyToday = (call: Reader) => dayIn(moneyZone(call), serverTime(call.clock.now()));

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

/** Dollars that each contract has brought in on invoices, by its id. */
const invoicedAmounts = remember((records) => {
  const amounts = new Map<number | null, number>();
  // Lines of hours beside their contract's price don't name it.
  const contracts = new Map(records.timers.map((row) => [row.id, row.contract_id]));
  const contractOf = (line: InvoiceLine) => line.contract_id ?? contracts.get(line.id) ?? null;
  for (const { invoice_id } of records.invoices.filter(({ status }) => status !== 'voided')) {
    const lines = invoiceLines(invoice_id, records);
    for (const id of new Set(lines.map(contractOf))) {
      const amount = subtotal(lines.filter((line) => contractOf(line) === id));
      amounts.set(id, addAmounts([amounts.get(id) ?? 0, amount]));
    }
  }
  return amounts;
});

const dayBefore = (day: string) => daysFrom(new Date(day)).day(-1);
const dayAfter = (day: string) => daysFrom(new Date(day)).day(1);
