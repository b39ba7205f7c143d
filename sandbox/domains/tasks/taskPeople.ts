import { type Call, found, invalid, Refusal, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { change, nextId } from '../../rows.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';
import { wantsNotice } from '../chat/notifications.ts';
import { notifyOfTaskUser } from './taskEvents.ts';
import { notifyOfNews } from './taskNews.ts';
import type { TaskRow, TaskUserRow } from './taskRecords.ts';
import { findTask, taskUserRecord } from './tasks.ts';
import { UNPLANNED } from './unplanned.ts';

export const taskPeople: Routes = {
  // The whole list of people to be on the task. The owner stays on it in any case.
  'POST tasks-progress': {
    for: 'signed-in',
    needs: ['task_id'],
    answer(call) {
      const { records, sent } = call;
      const task = findTask(sent.task_id, call);
      const wanted = [sent.assigned_users ?? []].flat().filter(Boolean).map(Number);
      const colleagues = records.companyUsers.filter((row) => row.company_id === task.owner_company_id);
      if (wanted.some((id) => !colleagues.some((row) => row.id === id))) {
        throw invalid({ assigned_users: ['Somebody on the list is not in the company.'] });
      }
      assign(task, wanted, call);

      // In the order that was sent: pages that put the person first read their row from the first place.
      const place = (row: TaskUserRow) => wanted.indexOf(row.company_user_id) + 1 || wanted.length + 1;
      const users = records.taskUsers
        .filter((row) => row.task_id === task.id)
        .sort((a, b) => place(a) - place(b))
        .map((row) => taskUserRecord(row, call));
      return { status: 'success', users, task_users: users };
    },
  },

  // How somebody plans with a task. Owners plan for others too.
  'PATCH task_users/<id>': {
    for: 'signed-in',
    answer(call) {
      const { records, me, sent, path } = call;
      const row = found(
        records.taskUsers.find(({ id }) => id === Number(path.id)),
        'Task',
      );
      const task = findTask(row.task_id, call);
      if (row.company_user_id !== me.id && me.user_role !== 'admin') {
        throw new Refusal(403, 'Everybody plans their own tasks.');
      }
      const { attribute, value } = sent;
      const known = MARKS.find((mark) => mark === attribute);
      if (!known) throw invalid({ attribute: ['There is no such mark.'] });
      if (value !== null && (typeof value !== 'string' || Number.isNaN(Date.parse(value)))) {
        throw invalid({ value: ['That is no date.'] });
      }
      const asKept = (text: string) => (known.endsWith('_at') ? serverTime(new Date(text)) : text.slice(0, 10));
      const changed = change(records.taskUsers, row, { [known]: value && asKept(value) });
      notifyOfTaskUser('TASK_USER', changed, task, call);
      return { task_users: taskUserRecord(changed, call) };
    },
  },
};

const MARKS = ['next_work_day', 'parked_at', 'later_at', 'today_dismissed_on'] as const;

function assign(task: TaskRow, wanted: readonly number[], call: Call): void {
  const { records } = call;
  const before = records.taskUsers.filter((row) => row.task_id === task.id);
  for (const row of before) {
    const role = wanted.includes(row.company_user_id) ? 'assigned' : 'owner';
    if (role === 'owner' && row.company_user_id !== task.owner) {
      records.taskUsers = records.taskUsers.filter((other) => other !== row);
      notifyOfTaskUser('DELETE_TASK_USER', row, task, call);
      notifyOfMove('UNASSIGNED_TASK', row, task, call);
    } else if (role !== row.role) notifyOfTaskUser('TASK_USER', change(records.taskUsers, row, { role }), task, call);
  }
  for (const id of new Set(wanted)) {
    if (before.some((row) => row.company_user_id === id)) continue;
    const row = putOnTask(task, id, 'assigned', call);
    notifyOfTaskUser('TASK_USER', row, task, call);
    notifyOfMove('ASSIGNED_TASK', row, task, call);
  }
}

/** Gives a task's new owner a place on it. The former one stays only when assigned. */
export function passOwnership(task: TaskRow, former: number | null, call: Call): void {
  const { records } = call;
  const rowOf = (id: number | null) =>
    records.taskUsers.find((row) => row.task_id === task.id && row.company_user_id === id);
  const left = rowOf(former);
  if (left?.role === 'owner') {
    records.taskUsers = records.taskUsers.filter((row) => row !== left);
    notifyOfTaskUser('DELETE_TASK_USER', left, task, call);
  }
  if (task.owner && !rowOf(task.owner)) {
    notifyOfTaskUser('TASK_USER', putOnTask(task, task.owner, 'owner', call), task, call);
  }
}

/** Tells of somebody's coming or going. */
function notifyOfMove(
  item_type: 'ASSIGNED_TASK' | 'UNASSIGNED_TASK',
  row: TaskUserRow,
  task: TaskRow,
  call: Call,
): void {
  const { records, me } = call;
  const { id, name } = records.companyUsers.find((member) => member.id === row.company_user_id)!;
  const [key, onTheirOwn, move] =
    item_type === 'ASSIGNED_TASK'
      ? (['taskAssigned', 'joined the task', `put ${name} on the task`] as const)
      : (['taskUnassigned', 'left the task', `took ${name} off the task`] as const);
  const isFor = (reader: CompanyUserRow) => reader.id === id && wantsNotice(reader, key, task.project_id, records);
  notifyOfNews({ text: id === me.id ? onTheirOwn : move, notice: { item_type, isFor } }, task, call);
}

/** Links somebody to a task. */
export function putOnTask(
  task: TaskRow,
  company_user_id: number,
  role: TaskUserRow['role'],
  { records, me }: Call,
): TaskUserRow {
  const row: TaskUserRow = {
    id: nextId(records.taskUsers),
    task_id: task.id,
    company_user_id,
    role,
    is_unseen: company_user_id !== me.id,
    ...UNPLANNED,
  };
  records.taskUsers.push(row);
  return row;
}
