/*
 * Deletes tasks by stamping them with a time, and restores them by clearing it. A task and its
 * sub-tasks get the same stamp, by which restoring later tells what went together. Both requests
 * first turn away guests who don't own the task, then send an event for every row they change, and
 * at last one for the parent task.
 */
import { type Call, found, Refusal, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { change } from '../../rows.ts';
import { wantsNotice } from '../chat/notifications.ts';
import { notifyOfTask, readersOf } from './taskEvents.ts';
import { giveNotice } from './taskNews.ts';
import type { TaskRow } from './taskRecords.ts';
import { findTask, isOn, isSeenBy } from './tasks.ts';

export const taskRemoval: Routes = {
  // Its sub-tasks go with it.
  'DELETE tasks/<id>': {
    for: 'signed-in',
    answer(call) {
      const { records, clock } = call;
      const task = findTask(call.path.id, call);
      refuseGuests(task, call);
      // Taken once for all rows: restoring looks for equal stamps, so a time of its own for each
      // sub-task would leave them behind.
      const deleted_at = serverTime(clock.now());
      // Gives notice without writing into the chat, and does so while the task is not yet marked
      // as deleted.
      giveNotice(
        {
          text: 'deleted the task',
          notice: {
            item_type: 'TASK_DELETED',
            isFor: (reader) =>
              isOn(task, reader.id, records) && wantsNotice(reader, 'taskDeleted', task.project_id, records),
          },
        },
        task,
        call,
      );
      // Sub-tasks deleted earlier keep their own stamp, so they don't come back with this task.
      const parts = records.tasks.filter((row) => row.parent_task_id === task.id && !row.deleted_at);
      for (const row of [task, ...parts]) {
        // Gathered from the row as it was before the stamp, and passed on with the event.
        const readers = readersOf(row, records);
        notifyOfTask(change(records.tasks, row, { deleted_at }), call, readers);
      }
      notifyOfParent(task, call);
      return {};
    },
  },

  // With the sub-tasks that went with it.
  'GET restore-task/<id>': {
    for: 'signed-in',
    answer(call) {
      const { records, path } = call;
      // A task that is not deleted counts as not found here.
      const task = found(
        records.tasks.find((row) => row.id === path.id && row.deleted_at && isSeenBy(row, call)),
        'Deleted task',
      );
      refuseGuests(task, call);
      // Otherwise a sub-task would be back under a parent that is still deleted.
      if (records.tasks.some((row) => row.id === task.parent_task_id && row.deleted_at)) {
        throw new Refusal(422, 'Restore the task that this one belongs to.');
      }
      if (records.projects.some((row) => row.id === task.project_id && row.deleted_at)) {
        throw new Refusal(422, 'The project of this task was deleted.');
      }
      // If a sub-task was deleted at 09:00 and the task at 10:00, just the rows stamped 10:00
      // return. The list is made before the loop clears any stamp.
      const parts = records.tasks.filter((row) => row.parent_task_id === task.id && row.deleted_at === task.deleted_at);
      for (const row of [task, ...parts]) notifyOfTask(change(records.tasks, row, { deleted_at: null }), call);
      notifyOfParent(task, call);
      return {};
    },
  },
};

/** Guests take away and bring back what is theirs alone. */
function refuseGuests(task: TaskRow, { me }: Call): void {
  if (me.user_role === 'guest_user' && task.owner !== me.id) throw new Refusal(403, 'Only the team deletes tasks.');
}

/** Lists mark tasks that have sub-tasks. */
function notifyOfParent({ parent_task_id }: TaskRow, call: Call): void {
  // A task without a parent finds none, and a deleted parent gets no event.
  const parent = call.records.tasks.find((row) => row.id === parent_task_id && !row.deleted_at);
  if (parent) notifyOfTask(parent, call);
}
