import { type Call, Refusal, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';
import { addTimer, changeTimer, changeTimers } from './changeTimers.ts';
import { whyFixed } from './fixedTime.ts';
import { draftTimer, isUpToDate, sentNotes, sentWords } from './timerFields.ts';
import type { TimerRow } from './timerRecords.ts';
import { ownTimer, timerRecord } from './timers.ts';

/** Starting and stopping. Seconds are counted by the server's clock. */
export const trackTime: Routes = {
  'POST timer/start-project-timer': {
    for: 'staff',
    answer(call) {
      const draft = draftTimer(call);
      const others = stopOthers(call);
      const timer = addTimer({ ...draft, status: 'running', restarted_at: draft.created_at }, call);
      return answer(timer, others, call);
    },
  },

  // A timer that runs already goes on as it is: some page hadn't seen that.
  'POST timer/restart/<id>': {
    for: 'staff',
    answer(call) {
      const row = ownTimer(call);
      if (row.company_user_id !== call.me.id) throw new Refusal(403, 'Only the person who did the work can resume it.');
      // What came on top of the time to bill would never be billed.
      const reason = whyFixed(row, call) ?? (row.invoice_duration ? 'This timer has an invoice duration.' : undefined);
      if (reason) throw new Refusal(409, `${reason} Start a new timer instead.`);
      const words = sentWords(row, call);
      const others = stopOthers(call, row);
      const run = row.status === 'running' ? {} : { status: 'running' as const, restarted_at: time(call) };
      const toBill = row.invoice_duration === 0 && { invoice_duration: null }; // an invoice that was voided may leave 0
      return answer(changeTimer(row, { ...words, ...run, ...toBill }, call), others, call);
    },
  },

  // Stopping a second time keeps the time of the first.
  'POST timer/stop/<id>': {
    for: 'staff',
    answer(call) {
      const row = ownTimer(call);
      const fields =
        row.status === 'running'
          ? { ...wordsOfStop(row, call), ...stopped(row, call, shownTime(row, call)) }
          : sentNotes(row, call);
      return answer(changeTimer(row, fields, call), [], call);
    },
  },
};

const time = ({ clock }: Call) => serverTime(clock.now());

/** A stop always succeeds, whatever has become of the task that the page sends along. */
function wordsOfStop(row: TimerRow, call: Call): Partial<TimerRow> {
  try {
    return sentWords(row, call);
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    return sentNotes(row, call);
  }
}

/**
 * The seconds that the page showed when somebody clicked "stop", which may be a while ago. Pages that send the stored
 * ones back leave the counting to the server.
 */
function shownTime(row: TimerRow, call: Call): number | undefined {
  const shown = Math.round(Number(call.sent.duration));
  return shown > row.duration && isUpToDate(row, call) ? shown : undefined;
}

/** How a running timer stands once it has stopped: never with more time than has passed. */
function stopped(row: TimerRow, call: Call, shown = Infinity): Partial<TimerRow> {
  const since = (Date.parse(`${time(call)}Z`) - Date.parse(`${row.restarted_at ?? row.created_at}Z`)) / 1000;
  const counted = row.duration + Math.max(since, 0);
  return { status: 'paused', duration: Math.min(shown, counted) };
}

/** Ends the work of people who are shut out. */
export function stopTimersOf(people: readonly CompanyUserRow['id'][], call: Call): void {
  const running = call.records.timers.filter((row) => row.status === 'running' && people.includes(row.company_user_id));
  changeTimers(
    running.map((row) => [row, stopped(row, call)]),
    call,
  );
}

/** Nobody works on two things at once, in whatever company. */
function stopOthers(call: Call, except?: TimerRow): TimerRow[] {
  const { companyUsers, timers } = call.records;
  const memberships = companyUsers.filter(({ user_id }) => user_id === call.me.user_id).map(({ id }) => id);
  const running = timers.filter(
    (row) => row.status === 'running' && row.id !== except?.id && memberships.includes(row.company_user_id),
  );
  return changeTimers(
    running.map((row) => [row, stopped(row, call)]),
    call,
  );
}

/** The timer, and the others that changed with it; of another company only what tells the person that one has ended. */
function answer(timer: TimerRow, others: readonly TimerRow[], call: Call): object {
  const { companies, companyUsers } = call.records;
  const companyOf = (row: TimerRow) => companyUsers.find(({ id }) => id === row.company_user_id)!.company_id;
  const isHere = (row: TimerRow) => companyOf(row) === call.me.company_id;
  return {
    timer: timerRecord(timer, call),
    timers: others.filter(isHere).map((row) => timerRecord(row, call)),
    ended_elsewhere: others
      .filter((row) => !isHere(row))
      .map((row) => {
        const { name: company_name } = companies.find(({ id }) => id === companyOf(row))!;
        return { company_name, report_at: row.report_at, duration: row.duration };
      }),
  };
}
