import type { Timer } from '#core/records/timer.ts';
import { type Call, found, invalid, Refusal, type Routes } from '../../call.ts';
import { type Days, daysFrom } from '../../daysFrom.ts';
import { dayIn, ownZone, startOfDay, todayOf } from '../../zones.ts';
import { moneyZone } from '../money/moneyPeriod.ts';
import { invoiceOf } from './fixedTime.ts';
import type { TimerRow } from './timerRecords.ts';
import { linksOf, timerTerms, toHours } from './timerTerms.ts';

type Reader = Pick<Call, 'records' | 'me'>;

/** Days in the report of everybody's hours. */
const REPORTED_DAYS = 31;

export const timers: Routes = {
  // Those of a day, and of the next; without a day those that may be of today. What runs is in every answer, so that it
  // stays in reach after midnight.
  'GET timers': {
    for: 'signed-in',
    answer(call) {
      const { date, timezone } = call.sent;
      const visible = visibleTimers(call);
      const answer = (rows: readonly TimerRow[]) => rows.map((row) => timerRecord(row, call));
      const byOwner = (rows: readonly TimerRow[]) => ({
        timers: answer(rows.filter((row) => row.company_user_id === call.me.id)),
        other_timers: answer(rows.filter((row) => row.company_user_id !== call.me.id)),
      });
      if (!date) {
        // The page's clock may be ahead of the person's own zone or behind it, so the neighbours come along.
        const isNear = within([-1, 1], todayOf(call), ownZone(call));
        return byOwner(visible.filter((row) => isNear(row) || row.status === 'running'));
      }
      const isOn = (offset: number) => within([offset, offset], date, String(timezone || 'UTC'));
      const [isToday, isNext] = [isOn(0), isOn(1)];
      return {
        ...byOwner(visible.filter((row) => isToday(row) || (row.status === 'running' && !isNext(row)))),
        next_day_timers: answer(visible.filter(isNext)),
      };
    },
  },

  'GET timers/seven-day-summary': {
    for: 'signed-in',
    answer(call) {
      const today = todayOf(call);
      const last = call.sent.date || today;
      const { day } = daysFromSent(last);
      const visible = visibleTimers(call);
      return {
        last_seven_days_timers: [-6, -5, -4, -3, -2, -1, 0].map((offset) => {
          // Pages sort the timers by the days of their own zone, so the outer days bring those beyond them along.
          const days = [offset === -6 ? -7 : offset, offset === 0 ? 1 : offset] as const;
          return {
            date: day(offset),
            isToday: day(offset) === today,
            timers: visible.filter(within(days, last, ownZone(call))).map((row) => timerRecord(row, call)),
          };
        }),
      };
    },
  },

  'GET timer/<id>': {
    for: 'signed-in',
    answer(call) {
      const row = visibleTimer(call.path.id, call);
      const { clientRate: rate, clientRateSource: source } = timerTerms(row, call.records);
      return {
        ...timerRecord(row, call),
        effective_default_client_rate: call.me.user_role === 'admin' && rate !== null ? { rate, source } : null,
      };
    },
  },

  'GET timer/<id>/history': {
    for: 'signed-in',
    answer(call) {
      const { id } = visibleTimer(call.path.id, call);
      const entries = call.records.timerHistory.filter((entry) => entry.timer_id === id);
      return { history: entries.map(({ timer_id: _timer, ...entry }) => entry) };
    },
  },

  // What everybody tracked on each of the last days.
  'GET days': {
    for: 'owners',
    answer(call) {
      const zone = moneyZone(call);
      const { day } = daysFrom(call.clock.now(), zone);
      const days = Array.from({ length: REPORTED_DAYS }, (_, place) => ({ date: day(place + 1 - REPORTED_DAYS) }));
      const userDays: Record<number, Record<string, { duration: number }>> = {};
      const adminDays: Record<string, { duration: number }> = {};
      for (const { company_user_id, report_at, duration } of visibleTimers(call)) {
        const date = dayIn(zone, report_at);
        if (!days.some((entry) => entry.date === date)) continue;
        for (const totals of [(userDays[company_user_id] ??= {}), adminDays]) {
          totals[date] = { duration: (totals[date]?.duration ?? 0) + duration };
        }
      }
      return { days, userDays, adminDays };
    },
  },
};

/** Counts days from one that was sent. */
function daysFromSent(date: unknown): Pick<Days, 'day'> {
  const start = new Date(`${String(date)}T00:00:00Z`);
  if (Number.isNaN(start.getTime())) throw invalid({ date: ['The date is no day.'] });
  return daysFrom(start);
}

/** Whether a timer counts for one of the days that lie so many days from a date, on the clocks of a zone. */
function within([first, last]: readonly [number, number], date: unknown, zone: string): (row: TimerRow) => boolean {
  const { day } = daysFromSent(date);
  const [from, until] = [first, last + 1].map((offset) => startOfDay(zone, day(offset)));
  return ({ report_at }) => report_at >= from! && report_at < until!;
}

/** The company's timers, newest first; a guest has only their own. */
export function visibleTimers({ records, me }: Reader): TimerRow[] {
  const colleagues = records.companyUsers.filter((row) => row.company_id === me.company_id).map((row) => row.id);
  const visible = new Set(me.user_role === 'guest_user' ? [me.id] : colleagues);
  return records.timers
    .filter((row) => visible.has(row.company_user_id))
    .sort((a, b) => Number(a.report_at < b.report_at) - Number(a.report_at > b.report_at));
}

export function visibleTimer(id: unknown, reader: Reader): TimerRow {
  return found(
    visibleTimers(reader).find((row) => String(row.id) === String(id)),
    'Timer',
  );
}

/** The timers that a request names, in a list or in one text with commas: all of them, or none is changed. */
export function namedTimers(ids: unknown, reader: Reader): TimerRow[] {
  const named = new Set([ids].flat().flatMap((id) => String(id).split(',')));
  const rows = visibleTimers(reader).filter((row) => named.has(String(row.id)));
  if (rows.length === 0 || rows.length < named.size) {
    throw new Refusal(404, 'Some of these timers no longer exist. Load the list again.');
  }
  return rows;
}

/** A timer that the sender may change: their own, and to owners everybody's. */
export function ownTimer(call: Call, id: unknown = call.path.id): TimerRow {
  const row = visibleTimer(id, call);
  if (row.company_user_id === call.me.id || call.me.user_role === 'admin') return row;
  throw new Refusal(403, 'This timer is for the person who did the work, and for owners.');
}

/** A timer as answers carry it. What clients pay is for owners, what others earn too. */
export function timerRecord(row: TimerRow, { records, me }: Reader): Timer {
  const terms = timerTerms(row, records);
  const { task, project, client, worker, contract, price, clientRate, workerRate } = terms;
  const isOwner = me.user_role === 'admin';
  const earned = (rate: number | null) => (isOwner || row.company_user_id === me.id ? rate : null);
  const charged = (amount: number | null | undefined) => (isOwner ? (amount ?? null) : null);
  const toBill = row.invoice_duration ?? row.duration;
  const isBilled = invoiceOf(row, { records, me }) !== undefined;
  const { payment_id: _payment, paid_rate: _rate, task_line: _line, is_covered: _covered, ...stored } = row;
  return {
    ...stored,
    ...linksOf(row, terms),
    // A voided invoice bills nothing.
    ...(!isBilled && { invoice_id: null, invoiced_at: null }),
    user_id: worker.user_id,
    task_title: task?.title ?? null,
    task_status: task?.status ?? null,
    task_fixed_price: charged(task?.fixed_price),
    task_project_contract_id: task?.project_contract_id ?? null,
    project_name: project?.name ?? null,
    client_id: client?.id ?? null,
    client_name: client?.name ?? null,
    user_rate: earned(row.user_rate),
    default_user_rate: earned(workerRate),
    user: { default_user_rate: earned(workerRate) },
    client_rate: charged(row.client_rate),
    default_client_rate: charged(clientRate),
    effective_contract_id: contract?.id ?? null,
    project_contract_id: task?.project_contract_id ?? null,
    contract_type: price?.type ?? null,
    contract_name: contract?.name ?? null,
    contract_amount: charged(price?.amount),
    contract_rate: charged(price?.rate),
    invoice_time: toBill / 3600,
    invoice_time_rounded: toHours(toBill),
    time_rounded: toHours(row.duration),
  };
}
