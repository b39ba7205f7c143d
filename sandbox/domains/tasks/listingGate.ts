import { type Call, Refusal } from '../../call.ts';
import { todayOf } from '../../zones.ts';
import { contractHeadroom } from '../contracts/contractHeadroom.ts';
import { dueDay } from './dueDay.ts';
import type { TaskRow } from './taskRecords.ts';

interface Blocker {
  readonly type: string;
  readonly message: string;
  /** What settles it: fields to send with the next attempt. */
  readonly resolution?: { readonly label: string; readonly apply: object };
}

/** Why a task may not be offered on the job board yet. */
function listingBlockers(task: TaskRow, call: Pick<Call, 'records' | 'me' | 'clock'>): Blocker[] {
  const blockers: Blocker[] = [];
  if (!task.project_id) blockers.push({ type: 'no_project', message: 'The task belongs to no project.' });
  if ((dueDay(task) ?? '9999') < todayOf(call)) {
    blockers.push({
      type: 'past_due',
      message: 'Its due date has passed.',
      resolution: { label: 'Remove the date and list', apply: { due_date: '' } },
    });
  }
  if (task.estimate === null) {
    blockers.push({ type: 'no_estimate', message: 'Nobody can tell how long it takes: it has no estimate.' });
  }
  // Who is to pay matters once the task itself is ready.
  return blockers.length > 0 ? blockers : contractBlockers(task, call);
}

function contractBlockers(task: TaskRow, call: Pick<Call, 'records' | 'me' | 'clock'>): Blocker[] {
  const headroom = task.project_contract_id === null ? null : contractHeadroom(task, call);
  if (!headroom || headroom.headroom_pct !== 0) return [];
  return [
    {
      type: 'contract_used_up',
      message: `Nothing is left of its contract "${headroom.contract_name}".`,
      resolution: { label: 'Use the default contract', apply: { project_contract_id: null } },
    },
  ];
}

/** Refuses to offer a task that is not ready, unless the team wants it all the same. */
export function refuseUnready(task: TaskRow, call: Call): void {
  if (call.me.user_role === 'guest_user') throw new Refusal(403, 'Only the team offers tasks on the job board.');
  const blockers = listingBlockers(task, call);
  if (blockers.length > 0 && call.sent.force_available !== true) {
    throw new Refusal(422, blockers[0]!.message, { code: 'job_board_blocked', blockers });
  }
}
