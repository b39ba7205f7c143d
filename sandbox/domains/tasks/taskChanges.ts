import { type Call, Refusal, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { change } from '../../rows.ts';
import { isDone } from '../company/statuses.ts';
import { listingBlockers } from './listingGate.ts';
import { repeatTask } from './repeatTask.ts';
import { notifyOfTask } from './taskEvents.ts';
import { readTaskFields } from './taskFields.ts';
import { newsBetween, notifyOfNews } from './taskNews.ts';
import { passOwnership } from './taskPeople.ts';
import type { TaskRow } from './taskRecords.ts';
import { findTask, taskRecord, taskUserRecord } from './tasks.ts';

export const taskChanges: Routes = {
  'PUT tasks/<id>': {
    for: 'signed-in',
    answer(call) {
      const { records, me } = call;
      const task = findTask(call.path.id, call);
      const fields = readTaskFields(task, call);
      if (fields.status === 'available' && task.status !== 'available') refuseUnready({ ...task, ...fields }, call);

      const changed = changeTask(task, fields, call);
      const next = changed.recurrence_active && isDone(changed, records) ? repeatTask(changed, call) : undefined;
      const own = records.taskUsers.find((row) => row.task_id === task.id && row.company_user_id === me.id);
      return {
        task: taskRecord(
          records.tasks.find(({ id }) => id === task.id)!,
          call,
        ),
        ...(own && { task_user: taskUserRecord(own, call) }),
        ...next,
      };
    },
  },
};

function refuseUnready(task: TaskRow, call: Call): void {
  if (call.me.user_role === 'guest_user') throw new Refusal(403, 'Only the team offers tasks on the job board.');
  const blockers = listingBlockers(task, call);
  if (blockers.length > 0 && call.sent.force_available !== true) {
    throw new Refusal(422, blockers[0]!.message, { code: 'job_board_blocked', blockers });
  }
}

/** Gives a task new values and tells everybody whom that concerns. */
export function changeTask(task: TaskRow, fields: Partial<TaskRow>, call: Call): TaskRow {
  const { records, me, clock } = call;
  const now = serverTime(clock.now());
  const hasNewStatus = fields.status !== undefined && fields.status !== task.status;
  if (hasNewStatus) {
    const changed_at = task.changed_status_at ?? task.created_at;
    records.formerStatuses.push({ task_id: task.id, to_status: task.status, changed_at });
  }
  const changed = change(records.tasks, task, {
    ...fields,
    ...(hasNewStatus && { changed_status_at: now, changed_status_by: me.id, is_on_hold: fields.status === 'hold' }),
    updated_at: now,
  });
  const { project_id } = changed;
  if (project_id !== task.project_id) {
    const parts = records.tasks.filter((row) => row.parent_task_id === task.id);
    for (const part of parts) {
      notifyOfTask(change(records.tasks, part, { project_id, project_contract_id: null, tag_ids: [] }), call);
    }
  }
  if (changed.owner !== task.owner) passOwnership(changed, task.owner, call);
  notifyOfTask(changed, call);
  for (const news of newsBetween(task, changed, records)) notifyOfNews(news, changed, call);
  return changed;
}
