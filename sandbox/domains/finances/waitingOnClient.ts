/*
 * Joins the blockers that wait for a client with the visible tasks that aren't done, and adds
 * project and client to each. The rows follow the blockers, so a task with two of them is listed
 * twice.
 */
import type { WaitingOnClient } from '#core/records/financeSignals.ts';
import type { Call } from '../../call.ts';
import type { Records } from '../../records.ts';
import { isDone } from '../company/statuses.ts';
import { projectOf } from '../tasks/taskRooms.ts';
import { visibleTasks } from '../tasks/tasks.ts';
import { daysSince } from './daysSince.ts';

/** Until the client has answered what was asked. */
export const waitsForClient = ({ blocker_label, reply_answers_question }: Records['taskBlockers'][number]) =>
  blocker_label === 'Client' && reply_answers_question !== true;

/** Open tasks that wait for their client, the longest wait first. */
export function waitingOnClient(call: Call): WaitingOnClient[] {
  const { records } = call;
  const tasks = new Map(
    visibleTasks(call)
      .filter((task) => !isDone(task, records))
      .map((task) => [task.id, task]),
  );
  // The filter makes a new array, so the sort leaves the order of the records alone. The times are
  // compared as text, which needs them all written in one form.
  return records.taskBlockers
    .filter((row) => waitsForClient(row) && tasks.has(row.task_id))
    .sort((a, b) => a.waiting_since.localeCompare(b.waiting_since))
    .map((row) => {
      const task = tasks.get(row.task_id)!;
      const { project, client } = projectOf(task, records);
      return {
        blocker_id: row.id,
        client: client ? { name: client.name } : null,
        task: { title: task.title, project: project?.name ?? null },
        waiting_for: row.note ?? 'an answer',
        days_waiting: daysSince(row.waiting_since, call),
        replied: row.reply_received_at !== null,
      };
    });
}
