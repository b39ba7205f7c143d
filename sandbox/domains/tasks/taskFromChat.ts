import { type Call, invalid, type Routes } from '../../call.ts';
import { daysFrom } from '../../daysFrom.ts';
import { change } from '../../rows.ts';
import { isEmpty } from '../../sentFields.ts';
import { ownZone } from '../../zones.ts';
import { followRoom } from '../chat/chatPlaces.ts';
import { totalUnread } from '../chat/totalUnread.ts';
import { changeTask } from './taskChanges.ts';
import { notifyOfTaskUser } from './taskEvents.ts';
import { readTaskFields } from './taskFields.ts';
import { newsBetween, notifyOfNews } from './taskNews.ts';
import { putOnTask } from './taskPeople.ts';
import { roomsFor, taskMessages } from './taskRooms.ts';
import { findTask, isOn, taskUserRecords, visibleTasks } from './tasks.ts';

/** What people do with a task from within its chat. */
export const taskFromChat: Routes = {
  // Whoever follows a task is on it, and hears of all that is said in their rooms from now on.
  'POST tasks/<id>/follow': {
    for: 'signed-in',
    answer(call) {
      const { records, me } = call;
      const task = findTask(call.path.id, call);
      if (!isOn(task, me.id, records)) {
        notifyOfTaskUser('TASK_USER', putOnTask(task, me.id, 'assigned', call), task, call);
        notifyOfNews({ text: 'joined the task' }, task, call);
      }
      const messages = taskMessages(task, call);
      for (const room_type of roomsFor(me, task, records)) {
        const last = messages.findLast((row) => row.room_type === room_type);
        if (last) followRoom(last, me.id, last.id, call);
      }
      return {
        task_users: taskUserRecords([task], call),
      };
    },
  },

  // The titles and projects of the tasks that a text refers to, as far as the person sees them.
  'POST tasks-summary': {
    for: 'signed-in',
    answer(call) {
      const ids = new Set([call.sent.ids ?? []].flat().map(String));
      return {
        tasks: visibleTasks(call)
          .filter(({ id }) => ids.has(id))
          .map(({ id, title, project_id }) => ({ id, title, project_id })),
      };
    },
  },

  // The answer to the reminder that a task is past its due date.
  'PUT task-system-status/<id>': {
    for: 'signed-in',
    answer(call) {
      const { records, me, path, sent } = call;
      const task = findTask(path.id, call);
      const due_date = newDueDate(call);
      // The page that asks shows the answer's line, so it doesn't need the one that tells the others.
      const notify: Call['notify'] = (userId, event) =>
        void ((userId !== me.user_id || event.item_type !== 'TASK_MESSAGE') && call.notify(userId, event));
      const changed = changeTask(task, readTaskFields(task, { ...call, sent: { due_date } }), { ...call, notify });
      for (const row of taskMessages(task, call).filter((message) => message.is_due_date)) {
        change(records.messages, row, { deleted_at: changed.updated_at });
      }
      const news = newsBetween(task, changed, records).map(({ text }) => `${me.name} ${text}`);
      return {
        ...(news[0] && { message: news[0] }),
        ...(sent.systemStatus === 'due-date-later' && { due_date: changed.due_date }),
        total_unread_messages: totalUnread(records, me),
      };
    },
  },
};

function newDueDate(call: Call): unknown {
  const { sent, clock } = call;
  if (sent.systemStatus === 'due-date-remove') return '';
  // Tomorrow the task is due again.
  if (sent.systemStatus === 'due-date-later') return daysFrom(clock.now(), ownZone(call)).day(1);
  if (sent.systemStatus !== 'due-date-picker') throw invalid({ systemStatus: ['There is no such action.'] });
  if (isEmpty(sent.due_date)) throw invalid({ due_date: ['The due date is missing.'] });
  return sent.due_date;
}
