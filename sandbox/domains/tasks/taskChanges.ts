import { isReopening } from '#core/lib/statuses.ts';
import { type Call, invalid, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { change } from '../../rows.ts';
import { passClientRoom } from '../chat/passClientRoom.ts';
import { isDone, workflowOf } from '../company/statuses.ts';
import { changeEach } from './changeEach.ts';
import { refuseUnready } from './listingGate.ts';
import { repeatTask } from './repeatTask.ts';
import { takeNextBack } from './takeNextBack.ts';
import { notifyOfTask } from './taskEvents.ts';
import { readTaskFields } from './taskFields.ts';
import { newsBetween, notifyOfNews } from './taskNews.ts';
import { assignedTo, passOwnership, refuseOwner } from './taskPeople.ts';
import type { TaskRow } from './taskRecords.ts';
import { projectOf } from './taskRooms.ts';
import { findTask, taskRecord, taskRecords, taskUserRecord } from './tasks.ts';

export const taskChanges: Routes = {
  'PUT tasks/<id>': {
    for: 'signed-in',
    answer(call) {
      const { records, me } = call;
      const { task, along } = applyChanges(call.path.id, call);
      const own = records.taskUsers.find((row) => row.task_id === task.id && row.company_user_id === me.id);
      return {
        task: taskRecord(task, call),
        ...(own && { task_user: taskUserRecord(own, call) }),
        ...along,
      };
    },
  },

  // A list of tasks, each with its id and what changes. Those that are refused are missing in the answer.
  'PUT tasks/update/multiple': {
    for: 'signed-in',
    answer(call) {
      const list = call.sent.list ?? call.sent.tasks;
      if (!Array.isArray(list)) throw invalid({ tasks: ['The tasks are missing.'] });
      const changed = changeEach(list as readonly Call['sent'][], (sent) => applyChanges(sent.id, { ...call, sent }));
      const tasks = changed.map(({ task }) => task);
      return { tasks: taskRecords(tasks, call) };
    },
  },
};

/** Changes a task as somebody asks, and goes on with its series. */
function applyChanges(id: unknown, call: Call) {
  const { records } = call;
  const task = findTask(id, call);
  const formerStatus = records.formerStatuses.findLast(({ task_id }) => task_id === task.id)?.to_status;
  const fields = readTaskFields(task, call);
  if (fields.owner) refuseOwner({ ...task, ...fields, owner: fields.owner }, task.owner, call);
  if (fields.status === 'available' && task.status !== 'available') refuseUnready({ ...task, ...fields }, call);

  const changed = changeTask(task, fields, call);
  const isReopened = isReopening(task.status, changed.status, workflowOf(records, task.owner_company_id));
  const isUndone = changed.status === formerStatus; // "Undo" may lead back to a status that is no reopening
  const along = goOnWithSeries(changed, isReopened || isUndone, call);
  return { task: records.tasks.find((row) => row.id === task.id)!, along };
}

/** A finished task of a series brings the next one; one that is open again takes it back. */
function goOnWithSeries(task: TaskRow, isOpenAgain: boolean, call: Call): object | undefined {
  if (isDone(task, call.records)) return task.recurrence_active ? repeatTask(task, call) : undefined;
  const taken = isOpenAgain ? takeNextBack(task, call) : undefined;
  return taken && { recurring_task_taken_back: taskRecord(taken, call) };
}

/** Gives a task new values and tells everybody whom that concerns. */
export function changeTask(task: TaskRow, fields: Partial<TaskRow>, call: Call): TaskRow {
  const { records, clock, sent } = call;
  const now = serverTime(clock.now());
  const hasNewStatus = fields.status !== undefined && fields.status !== task.status;
  const marks = hasNewStatus ? statusMarks(task, fields.status, call) : undefined;
  const isReopened = isReopening(task.status, fields.status ?? task.status, workflowOf(records, task.owner_company_id));
  // Who takes a reopening back gives the approval back as it was.
  const isTakenBack = hasNewStatus && sent.changed_status_at !== undefined;
  const isApproved = fields.worker_payout_approved_at && !task.worker_payout_approved_at && !isTakenBack;
  const changed = change(records.tasks, task, {
    ...(isReopened && { worker_payout_approved_at: null }),
    ...(isApproved && { worker_payout_company_user_id: assignedTo(task, records)[0] }),
    ...fields,
    ...marks,
    updated_at: now,
  });
  const { project_id } = changed;
  if (project_id !== task.project_id) {
    const parts = records.tasks.filter((row) => row.parent_task_id === task.id);
    const [former, next] = [task, changed].map((row) => projectOf(row, records).client?.id);
    passClientRoom([task, ...parts], { former, next, team: task.owner_company_id }, records);
    for (const part of parts) {
      notifyOfTask(change(records.tasks, part, { project_id, project_contract_id: null, tag_ids: [] }), call);
    }
  }
  if (changed.owner !== task.owner) passOwnership(changed, task.owner, call);
  notifyOfTask(changed, call);
  for (const news of newsBetween(task, changed, records)) notifyOfNews(news, changed, call);
  return changed;
}

/** Notes the status that a task leaves. Who names when its former one began takes the change in between back. */
function statusMarks(task: TaskRow, status: string | undefined, { records, me, clock, sent }: Call): Partial<TaskRow> {
  const former = records.formerStatuses.findLast(({ task_id }) => task_id === task.id);
  const is_on_hold = status === 'hold';
  const { changed_status_at: began } = sent;
  if (began !== undefined && former?.to_status === status && former?.changed_at === (began ?? task.created_at)) {
    records.formerStatuses = records.formerStatuses.filter((row) => row !== former);
    return {
      changed_status_at: began === null ? null : former.changed_at,
      changed_status_by: former.changed_by ?? null,
      is_on_hold,
    };
  }
  const changed_at = task.changed_status_at ?? task.created_at;
  records.formerStatuses.push({
    task_id: task.id,
    to_status: task.status,
    changed_at,
    changed_by: task.changed_status_by,
  });
  return { changed_status_at: serverTime(clock.now()), changed_status_by: me.id, is_on_hold };
}
