import { isEqualObject } from '#core/lib/equality.ts';
import type { Call } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import type { Records } from '../../records.ts';
import { change } from '../../rows.ts';
import { notifyOfTask, readersOf } from './taskEvents.ts';
import type { TaskRow } from './taskRecords.ts';

/**
 * Goes on with a series in a task that isn't finished after all, and deletes the next one that it had brought, unless that is
 * deleted already. Once somebody has begun with that, both stay, and the series goes on there.
 */
export function takeNextBack(task: TaskRow, call: Call): TaskRow | undefined {
  const { records, clock } = call;
  const next = records.tasks.find(({ id }) => id === task.next_made?.task.id);
  if (!next?.recurrence_active || !task.recurrence_type) return undefined;
  if (!next.deleted_at && !isUntouched(next, task, records)) return undefined;
  notifyOfTask(change(records.tasks, task, { recurrence_active: true, next_made: null }), call);
  const readers = readersOf(next, records);
  const deleted_at = next.deleted_at ?? serverTime(clock.now());
  const taken = change(records.tasks, next, { deleted_at, recurrence_active: false }); // restored, it's no second series
  if (next.deleted_at) return undefined;
  notifyOfTask(taken, call, readers, { action: 'taken_back' }); // lists keep other deleted ones, to be restored
  return taken;
}

/** Whether the next task of a series is as the server made it, and nothing else hangs on it. Reading it changes nothing. */
function isUntouched(next: TaskRow, task: TaskRow, records: Records): boolean {
  const people = records.taskUsers.filter((row) => row.task_id === next.id).map(asMade);
  if (!isEqualObject({ task: next, people }, task.next_made)) return false;
  const files = next.files.map(({ id }) => id);
  const hasLogins = [...records.resourceVaults, ...records.personalEntries].some((row) =>
    files.includes(row.resource_id),
  );
  const others = {
    ...records,
    tasks: records.tasks.filter((row) => row !== next && row !== task),
    taskUsers: [],
    chatPlaces: records.chatPlaces.filter(({ follows }) => follows),
  };
  return !hasLogins && !JSON.stringify(others).includes(next.id);
}

/** What the server makes of somebody's place on a task, whether or not they have looked at it since. */
export const asMade = <Row extends { readonly is_unseen: boolean }>(row: Row): Row => ({ ...row, is_unseen: false });
