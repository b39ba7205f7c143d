import type { Call } from '../call.ts';
import { NO_DATE, type TaskRow } from '../demo/tasks.ts';
import { serverTime } from '../clock.ts';

interface Blocker {
  readonly type: string;
  readonly message: string;
  /** What settles it: fields to send with the next attempt. */
  readonly resolution?: { readonly label: string; readonly apply: object };
}

/** Why a task may not be offered on the job board yet. */
export function listingBlockers(task: TaskRow, { clock }: Pick<Call, 'clock'>): Blocker[] {
  const blockers: Blocker[] = [];
  if (!task.project_id) blockers.push({ type: 'no_project', message: 'The task belongs to no project.' });
  if (task.due_date && task.due_date !== NO_DATE && task.due_date.slice(0, 10) < serverTime(clock.now()).slice(0, 10)) {
    blockers.push({
      type: 'past_due',
      message: 'Its due date has passed.',
      resolution: { label: 'Remove the date and list', apply: { due_date: '' } },
    });
  }
  return blockers;
}
