/*
 * Sets, ends and lists the recurrence of a task. Setting it filters the request down to the
 * recurrence fields, reads them against the task and checks the combined rule before anything
 * changes. ONCE serves twice: its names are the fields that may be sent, and its values are what
 * ending a recurrence writes. The history depends on the group id, which ending leaves in place.
 */
import { invalid, type Routes } from '../../call.ts';
import { change } from '../../rows.ts';
import { isDone } from '../company/statuses.ts';
import { notifyOfTask } from './taskEvents.ts';
import { readTaskFields } from './taskFields.ts';
import type { TaskRow } from './taskRecords.ts';
import { findTask, visibleTasks } from './tasks.ts';

export const recurrence: Routes = {
  'PUT tasks/<id>/recurrence': {
    for: 'signed-in',
    needs: ['recurrence_type'],
    answer(call) {
      const { records, sent } = call;
      const task = findTask(call.path.id, call);
      const fields = readTaskFields(task, { ...call, sent: pickRecurrence(sent) });
      // Checks the task with the new fields laid over it, since a request may send only part of a
      // rule and the rest comes from the row.
      if (!isPossible({ ...task, ...fields })) throw invalid({ recurrence_interval: ['That day never comes.'] });
      // If the request does not say, the rule is active unless the task is already done.
      const recurrence_active = fields.recurrence_active ?? !isDone(task, records);
      const changed = change(records.tasks, task, { ...fields, recurrence_active });
      notifyOfTask(changed, call);
      return { task: { recurrence_group_id: changed.recurrence_group_id } };
    },
  },

  // The series keeps its tasks, and their history.
  'DELETE tasks/<id>/recurrence': {
    for: 'signed-in',
    answer(call) {
      const task = findTask(call.path.id, call);
      notifyOfTask(change(call.records.tasks, task, ONCE), call);
      return {};
    },
  },

  'GET tasks/<id>/recurrence-history': {
    for: 'signed-in',
    answer(call) {
      const { recurrence_group_id } = findTask(call.path.id, call);
      // Without the check for null, a task that belongs to no series would list every other
      // visible task without one.
      const series = visibleTasks(call).filter(
        (row) => recurrence_group_id !== null && row.recurrence_group_id === recurrence_group_id,
      );
      // Sorting works in place, but on the new array that the filter made, so the records keep
      // their order.
      return {
        history: series
          .sort((a, b) => b.created_at.localeCompare(a.created_at))
          .map(({ id, status, recurrence_active, changed_status_at, due_date, created_at }) => ({
            id,
            status,
            recurrence_active,
            changed_status_at,
            due_date,
            created_at,
          })),
      };
    },
  },
};

const ONCE = {
  recurrence_type: null,
  recurrence_interval: null,
  recurrence_unit: null,
  recurrence_schedule: null,
  recurrence_active: false,
} satisfies Partial<TaskRow>;

const pickRecurrence = (sent: Readonly<Record<string, unknown>>) =>
  Object.fromEntries(Object.entries(sent).filter(([name]) => name in ONCE));

/** Whether a task that comes again so does come again. */
function isPossible({ recurrence_type, recurrence_schedule, recurrence_interval }: TaskRow): boolean {
  // Also refuses null and fractions, so a missing interval is caught for every rule that needs
  // one.
  const isWithin = (least: number, most: number) =>
    Number.isInteger(recurrence_interval) && recurrence_interval! >= least && recurrence_interval! <= most;
  if (recurrence_type === 'after_completion') return isWithin(1, 1000);
  // 0 is Sunday, as nextOccurrence compares the number with getUTCDay.
  if (recurrence_schedule === 'day_of_week') return isWithin(0, 6);
  if (recurrence_schedule === 'day_of_month') return isWithin(1, 31);
  // 0 is the last day of the month. 30 gives the 1st in a month of 31 days, and nextOccurrence
  // holds it at the 1st in shorter ones.
  if (recurrence_schedule === 'days_from_end') return isWithin(0, 30);
  // This rule needs no interval. Anything else, a missing schedule included, is refused.
  return recurrence_schedule === 'first_of_month';
}
