/*
 * Collects up to four dated events from a task's own fields and its messages, then returns the one
 * with the latest time. The order in which they are collected decides between equal times.
 */
import type { TaskActivity } from '#core/records/task.ts';
import type { Call } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import type { TaskRow } from './taskRecords.ts';
import { taskMessages } from './taskRooms.ts';

/** What last happened to a task, as far as the person who asks may know. */
export function lastActivity(task: TaskRow, call: Pick<Call, 'records' | 'me'>): TaskActivity {
  const comment = taskMessages(task, call).findLast((message) => message.type === null && !message.deleted_at);
  const status = task.status === 'completed' || task.status === 'closed' ? task.status : 'status';
  const events: TaskActivity[] = [{ type: 'created', at: task.created_at }];
  if (task.updated_at > task.created_at) events.push({ type: 'update', at: task.updated_at });
  if (task.changed_status_at) events.push({ type: status, at: task.changed_status_at });
  if (comment) events.push({ type: 'comment', at: serverTime(new Date(comment.timestamp)) });
  // With `>=` the later entry wins a tie: a status change stamped with the same time as the update
  // is told instead of it.
  return events.reduce((last, event) => (event.at >= last.at ? event : last));
}
