/*
 * Lists the timers that the person who asks may see and shapes each into the record that answers
 * carry. The route narrows the rows by company, role and, if a date is sent, by day; each row then
 * gets its terms looked up and its money fields blanked according to who asks. Other code can call
 * the shaping by itself, with just the records and the person.
 */
import type { Timer } from '#core/records/timer.ts';
import { type Call, invalid, type Routes } from '../call.ts';
import type { TimerRow } from '../demo/timers.ts';
import { timerTerms, toHours } from './timerTerms.ts';

export const timers: Routes = {
  // All of them, or those of a day and of the next in the zone of who asks.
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
      if (!date) return byOwner(visible);

      const next = new Date(String(date));
      if (Number.isNaN(next.getTime())) throw invalid({ date: ['The date is no day.'] });
      // Moves on in UTC, so the end of a month rolls over: 2026-03-31 becomes 2026-04-01. The
      // check above must come first, because toISOString throws on an invalid date.
      next.setUTCDate(next.getUTCDate() + 1);
      // The day is compared as text, so a date has to arrive as YYYY-MM-DD to match any timer.
      const onDay = (day: string) => visible.filter((row) => dayIn(String(timezone || 'UTC'), row.report_at) === day);
      return {
        ...byOwner(onDay(String(date))),
        next_day_timers: answer(onDay(next.toISOString().slice(0, 10))),
      };
    },
  },
};

/** The company's timers, newest first; a guest has only their own. */
function visibleTimers({ records, me }: Call): TimerRow[] {
  const colleagues = records.companyUsers.filter((row) => row.company_id === me.company_id).map((row) => row.id);
  const visible = me.user_role === 'guest_user' ? [me.id] : colleagues;
  // The filter makes a new array, so sorting doesn't reorder the shared records. Comparing
  // report_at as text gives the order in time because the year comes first.
  return records.timers
    .filter((row) => visible.includes(row.company_user_id))
    .sort((a, b) => b.report_at.localeCompare(a.report_at));
}

/** A timer as answers carry it. What clients pay is for owners, what others earn too. */
export function timerRecord(row: TimerRow, { records, me }: Pick<Call, 'records' | 'me'>): Timer {
  const { task, project, client, worker, contract, price, clientRate } = timerTerms(row, records);
  const isOwner = me.user_role === 'admin';
  // Workers see their own rate, owners everyone's; others get null rather than a missing field.
  const earned = (rate: number | null) => (isOwner || row.company_user_id === me.id ? rate : null);
  const charged = (amount: number | null | undefined) => (isOwner ? (amount ?? null) : null);
  // An invoice_duration of 0 stands, since only null or undefined falls back to the tracked time.
  const toBill = row.invoice_duration ?? row.duration;
  // Takes payment_id out of what is spread into the answer. The spread comes first below, so that
  // the guarded rates and the client found through the project replace the stored values.
  const { payment_id: _, ...stored } = row;
  return {
    ...stored,
    user_id: worker.user_id,
    task_title: task?.title ?? null,
    task_status: task?.status ?? null,
    task_fixed_price: charged(task?.fixed_price),
    task_project_contract_id: task?.project_contract_id ?? null,
    project_name: project?.name ?? null,
    client_id: client?.id ?? null,
    client_name: client?.name ?? null,
    user_rate: earned(row.user_rate),
    default_user_rate: earned(worker.default_user_rate),
    user: { default_user_rate: earned(worker.default_user_rate) },
    client_rate: charged(row.client_rate),
    default_client_rate: charged(clientRate),
    effective_contract_id: contract?.id ?? null,
    project_contract_id: task?.project_contract_id ?? null,
    contract_type: contract?.type ?? null,
    contract_name: contract?.name ?? null,
    contract_amount: charged(price?.amount),
    contract_rate: charged(price?.rate),
    invoice_time: toBill / 3600,
    invoice_time_rounded: toHours(toBill),
    time_rounded: toHours(row.duration),
  };
}

/** The calendar day of an instant in a zone; in UTC when there is no such zone. */
function dayIn(timeZone: string, instant: string): string {
  // Stored instants are in UTC without saying so; the added T and Z make them parse that way. So
  // 2026-03-14 23:30:00 is 2026-03-15 in Europe/Berlin.
  const date = new Date(`${instant.replace(' ', 'T')}Z`);
  try {
    return date.toLocaleDateString('sv-SE', { timeZone }); // "2026-12-25"
  } catch {
    // An unknown zone makes toLocaleDateString throw a RangeError; the first ten characters are
    // then the UTC day.
    return instant.slice(0, 10);
  }
}
