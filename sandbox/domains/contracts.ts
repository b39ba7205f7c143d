import type { Contract } from '#core/records/contract.ts';
import type { Call } from '../call.ts';
import type { ContractRow } from '../demo/contracts.ts';
import { demoDays } from '../demo/days.ts';
import type { Records } from '../records.ts';
import { invoiceLines, subtotal } from './invoices.ts';
import { priceOn, timerTerms, toHours } from './timerTerms.ts';

/** A contract as answers carry it, with its usage up to now. Money is for owners. */
export function contractRecord(
  { rates, ...row }: ContractRow,
  { records, me, clock }: Pick<Call, 'records' | 'me' | 'clock'>,
): Contract {
  const days = demoDays(clock.now());
  const today = days.day(0);
  const weekday = (new Date(today).getUTCDay() + 6) % 7; // Monday is 0
  const [monday, month] = [days.day(-weekday), days.inMonth(0, 1)];
  const project = records.projects.find(({ id }) => id === row.project_id);
  const client = records.clients.find(({ id }) => id === (project?.client_id ?? row.client_id));
  const timers = records.timers
    .map((timer) => ({ ...timer, terms: timerTerms(timer, records) }))
    .filter(({ terms }) => terms.contract?.id === row.id);

  /** From a day on, up to and without another. */
  const hours = (from = '', until = '9999') =>
    toHours(
      timers
        .filter(({ report_at }) => report_at >= from && report_at < until)
        .reduce((seconds, { duration }) => seconds + duration, 0),
    );
  const cents = timers
    .filter((timer) => timer.is_billable)
    .map(({ client_rate, terms, duration }) => (client_rate ?? terms.clientRate ?? 0) * toHours(duration) * 100);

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
      const next = rates[place + 1]?.start_date;
      return {
        ...price,
        end_date: next ? dayBefore(next) : null,
        hours_used: hours(place ? price.start_date : '', next),
      };
    }),
    hours_used: hours(),
    hours_total: hours(),
    hours_this_week: hours(monday, days.day(7 - weekday)),
    hours_last_week: hours(days.day(-7 - weekday), monday),
    hours_this_month: hours(month, days.inMonth(1, 1)),
    hours_last_month: hours(days.inMonth(-1, 1), month),
    amount_used: Math.round(cents.reduce((sum, amount) => sum + amount, 0)) / 100,
    invoiced_amount: invoicedAmount(row.id, records),
  };
  return me.user_role === 'admin' ? contract : { ...contract, ...WITHOUT_MONEY };
}

const WITHOUT_MONEY = {
  rate: null,
  amount: null,
  markup_percent: null,
  markup_amount: null,
  budgeted_amount: null,
  target_margin_pct: null,
  commission_percent: null,
  amount_used: null,
  invoiced_amount: null,
  rate_history: [],
} satisfies Partial<Contract>;

function invoicedAmount(id: number, records: Records): number {
  const cents = records.invoices
    .filter((invoice) => invoice.status !== 'voided')
    .map(
      ({ invoice_id }) => subtotal(invoiceLines(invoice_id, records).filter((line) => line.contract_id === id)) * 100,
    );
  return Math.round(cents.reduce((sum, amount) => sum + amount, 0)) / 100;
}

function dayBefore(day: string): string {
  return new Date(Date.parse(day) - 86_400_000).toISOString().slice(0, 10);
}
