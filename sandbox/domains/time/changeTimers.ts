import { membersPresent } from '../../admit.ts';
import type { Call } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import type { Records } from '../../records.ts';
import { change, nextId } from '../../rows.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';
import { removeChat } from '../chat/removeChat.ts';
import { contractUsage } from '../contracts/contracts.ts';
import { followLines } from '../invoices/changeInvoice.ts';
import { keepFormerLines } from '../invoices/keepFormerLines.ts';
import { changesTotals, invoiceOf } from './fixedTime.ts';
import { nextTimerId } from './nextTimerId.ts';
import { reviewAfter } from './reviewAfter.ts';
import type { TimerHistoryRow, TimerRow } from './timerRecords.ts';
import { timerRecord } from './timers.ts';
import { timerTerms } from './timerTerms.ts';

/** Changes timers, notes it in their history and tells everybody at once. */
export function changeTimers(
  changes: readonly (readonly [row: TimerRow, fields: Partial<TimerRow>])[],
  call: Call,
): TimerRow[] {
  keepFormerLines(
    changes.flatMap(([row, fields]) => (fields.invoice_id ? [row] : [])),
    call.records,
  );
  const changed = changes.map(([row, fields]) =>
    change(call.records.timers, row, { ...fields, ...reviewAfter(row, fields, call) }),
  );
  for (const row of changed) noteState(row, call);
  notifyOfTimers(changed, call);
  updateTotals(
    changes.flatMap(([former, fields], place) => (changesTotals(fields) ? [former, changed[place]!] : [])),
    call,
  );
  return changed;
}

export function changeTimer(row: TimerRow, fields: Partial<TimerRow>, call: Call): TimerRow {
  return Object.keys(fields).length > 0 ? changeTimers([[row, fields]], call)[0]! : row;
}

export function addTimer(fields: Omit<TimerRow, 'id'>, call: Call): TimerRow {
  const [row] = addTimers([fields], call) as [TimerRow];
  notifyOfTimers([row], call);
  return row;
}

/** Adds many at once, and leaves it to the caller whom to notify. */
export function addTimers(added: readonly Omit<TimerRow, 'id'>[], call: Call): TimerRow[] {
  const { timers, timerHistory } = call.records;
  const [firstId, firstEntry] = [nextTimerId(call.records), nextId(timerHistory)];
  const rows = added.map((fields, place) => ({ ...fields, id: firstId + place }));
  for (const [place, row] of rows.entries()) {
    timers.push(row);
    timerHistory.push(stateOf(row, firstEntry + place, call));
  }
  updateTotals(rows, call);
  return rows;
}

/** Takes a timer away with its chat. */
export function removeTimer(row: TimerRow, call: Call): void {
  const { records } = call;
  // No event takes a timer off other pages, so there it has at least stopped.
  if (row.status === 'running') notifyOfTimers([{ ...row, status: 'paused' }], call);
  records.timers = records.timers.filter(({ id }) => id !== row.id);
  removeChat('timer', String(row.id), records);
  updateTotals([row], call);
}

function noteState(row: TimerRow, call: Call): void {
  const { timerHistory } = call.records;
  timerHistory.push(stateOf(row, nextId(timerHistory), call));
}

function stateOf({ id: timer_id, status, duration, notes }: TimerRow, id: number, { clock }: Call): TimerHistoryRow {
  return { id, timer_id, status, duration, notes, updated_at: serverTime(clock.now()) };
}

/** Each reader gets the timer as a request of theirs would: rates only where they may see them. */
export function notifyOfTimers(rows: readonly TimerRow[], { records, notify, notifyOfTimer }: Call): void {
  for (const row of rows) {
    for (const me of colleaguesPresent(row, records)) {
      const timer = timerRecord(row, { records, me });
      if (me.id === row.company_user_id) notifyOfTimer(me.user_id, timer);
      else notify(me.user_id, { item_type: 'timelog', users_list: [me.user_id], value: JSON.stringify(timer) });
    }
  }
}

/** Lets open invoices follow the timers on them, and tells what the contracts of these timers have used by now. */
function updateTotals(rows: readonly TimerRow[], call: Call): void {
  const { records, clock, notify } = call;
  const invoices = new Set(rows.map((row) => invoiceOf(row, call)?.invoice_id));
  for (const number of invoices) if (number) followLines(number, records);
  const contracts = new Map(rows.map((row) => [timerTerms(row, records).contract?.id, row]));
  for (const [contract_id, row] of contracts) {
    if (contract_id === undefined) continue;
    for (const me of colleaguesPresent(row, records)) {
      const usage = contractUsage(contract_id, { records, me, clock });
      notify(me.user_id, { item_type: 'CONTRACT_USAGE_UPDATED', contract_id, ...usage });
    }
  }
}

/** Who is to hear of a timer now. Guests see no time of others. */
function colleaguesPresent(row: TimerRow, records: Records): CompanyUserRow[] {
  const { company_id } = records.companyUsers.find(({ id }) => id === row.company_user_id)!;
  return membersPresent(records).filter(
    (member) => member.company_id === company_id && member.user_role !== 'guest_user',
  );
}
