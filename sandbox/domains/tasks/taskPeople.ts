/*
 * Keeps the rows that link people to tasks. Requests that put people on a task or take them off
 * work out the whole list of people wanted and give it to assign, which checks the newcomers,
 * changes the rows and sends events and news. A row's role is 'assigned' for people on that list,
 * the owner included, and 'owner' for an owner who is there by ownership alone. passOwnership
 * works beside assign, on a task whose owner has already been changed.
 */
import { type Call, invalid, Refusal, type Routes } from '../../call.ts';
import type { Records } from '../../records.ts';
import { change, nextId } from '../../rows.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';
import { wantsNotice } from '../chat/notifications.ts';
import { changeEach } from './changeEach.ts';
import { notifyOfTaskUser } from './taskEvents.ts';
import { type News, notifyOfNews } from './taskNews.ts';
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
      // Takes one id or a list: 7 and ['7', null] both become [7], and nothing at all becomes an
      // empty list, which leaves just the owner. Text that is no number turns into NaN, matches no
      // member and is refused.
      const wanted = [sent.assigned_users ?? []].flat().filter(Boolean).map(Number);
      assign(task, wanted, call);

      // In the order that was sent: pages that put the person first read their row from the first place.
      const place = (row: TaskUserRow) => wanted.indexOf(row.company_user_id) + 1 || wanted.length + 1;
      // With wanted [5, 9], person 5 gets place 1, person 9 place 2, and an owner who was not
      // named place 3, after the rest. Sorting works on the filtered copy, so the order of the
      // records stays.
      const users = peopleOn(task, records)
        .sort((a, b) => place(a) - place(b))
        .map((row) => taskUserRecord(row, call));
      return { status: 'success', users, task_users: users };
    },
  },

  'POST tasks-progress/del/<taskId>': {
    for: 'signed-in',
    needs: ['company_user_id'],
    answer(call) {
      const task = findTask(call.path.taskId, call);
      unassign(task, [Number(call.sent.company_user_id)], call);
      // An owner who was taken off is still in this answer, with the role 'owner'.
      return { users: peopleOn(task, call.records).map((row) => taskUserRecord(row, call)) };
    },
  },

  // Adds people to several tasks; those who are on them stay.
  'POST tasks/assign-users/multiple': {
    for: 'signed-in',
    answer(call) {
      const wanted = listOf(call.sent.assigned_users).map(Number);
      const changed = changeEach(listOf(call.sent.task_ids), (id) => {
        const task = findTask(id, call);
        assignAlso(task, wanted, call);
        return task.id;
      });
      // Read after the changes, so people who were on a task before the request are in the answer
      // too, not just the newcomers.
      return {
        taskUsers: call.records.taskUsers
          .filter((row) => changed.includes(row.task_id) && wanted.includes(row.company_user_id))
          .map((row) => taskUserRecord(row, call)),
      };
    },
  },

  'POST tasks/unassign-users/multiple': {
    for: 'signed-in',
    answer(call) {
      const unwanted = listOf(call.sent.unassigned_users).map(Number);
      changeEach(listOf(call.sent.task_ids), (id) => unassign(findTask(id, call), unwanted, call));
      return {};
    },
  },
};

/**
 * Makes a list of nothing, of a single value or of a list, and drops empty entries. Ids are not
 * turned into numbers here, since task ids are looked up as they were sent.
 */
const listOf = (sent: unknown) => [sent ?? []].flat().filter(Boolean);

const peopleOn = (task: TaskRow, { taskUsers }: Pick<Records, 'taskUsers'>) =>
  taskUsers.filter((row) => row.task_id === task.id);

/** In the order in which they came to the task. */
export const assignedTo = (task: TaskRow, records: Pick<Records, 'taskUsers'>) =>
  peopleOn(task, records)
    .filter((row) => row.role === 'assigned')
    .map((row) => row.company_user_id);

/** Puts people on a task beside those who are on it. */
export function assignAlso(task: TaskRow, wanted: readonly number[], call: Call): void {
  // assign takes its list as complete, so those already assigned must be on it or they would be
  // removed. Somebody named twice does no harm there.
  assign(task, [...assignedTo(task, call.records), ...wanted], call);
}

export function unassign(task: TaskRow, unwanted: readonly number[], call: Call): void {
  // Ids of people who are not on the task change nothing. An owner who was also assigned falls
  // back to the role 'owner'.
  const staying = assignedTo(task, call.records).filter((id) => !unwanted.includes(id));
  assign(task, staying, call);
}

/** Refuses people who cannot be put on a task: who left, and guests who don't see it. Guests choose among its project's people. */
export function refuseStrangers(task: TaskRow, people: readonly number[], { records, me }: Call): void {
  // The first person who fails stops the whole request, so callers should ask before they change
  // anything.
  for (const id of people) {
    // Looks in the company that owns the task, which need not be the caller's.
    const member = records.companyUsers.find((row) => row.id === id && row.company_id === task.owner_company_id);
    if (!member) throw invalid({ assigned_users: ['Somebody on the list is not in the company.'] });
    if (member.status !== 'active') throw invalid({ assigned_users: [`${member.name} has left the company.`] });
    const isInProject = records.projectUsers.some(
      (link) => link.project_id === task.project_id && link.company_user_id === id,
    );
    // A guest on either side makes the project count: a guest naming a colleague, or a colleague
    // naming a guest, needs that person in the project. Between two people of the team no link is
    // needed.
    if (!isInProject && [me, member].some((row) => row.user_role === 'guest_user')) {
      throw invalid({ assigned_users: [`${member.name} is not in this project.`] });
    }
  }
}

/** Refuses a new owner who cannot be put on the task. Guests delete what they own, so they make no guest an owner. */
export function refuseOwner(task: TaskRow, former: number | null, call: Call): void {
  const { records, me } = call;
  // An unchanged owner is not checked again, so other edits still pass when the owner has since
  // left the company.
  if (!task.owner || task.owner === former) return;
  refuseStrangers(task, [task.owner], call);
  const isGuest = (id: number) => records.companyUsers.find((row) => row.id === id)!.user_role === 'guest_user';
  // Comes after refuseStrangers, which makes sure that the new owner has a row for isGuest to
  // find.
  if (isGuest(me.id) && isGuest(task.owner)) throw new Refusal(403, 'Only the team makes a guest the owner of a task.');
}

/**
 * Makes the wanted people the assigned ones. If Mara owns a task, she and Theo are assigned and
 * the list is [Tomas], then Mara's role becomes 'owner', Theo's row goes and Tomas gets a new row.
 */
function assign(task: TaskRow, wanted: readonly number[], call: Call): void {
  const { records } = call;
  // A copy of the task's rows, so the loop below keeps its footing while records.taskUsers is
  // replaced.
  const before = peopleOn(task, records);
  const newcomers = wanted.filter((id) => !before.some((row) => row.company_user_id === id));
  // Has to come before the first change, so that a refusal leaves the task as it was. Those
  // already on it are not checked, so somebody who has left doesn't block later edits.
  refuseStrangers(task, newcomers, call);
  for (const row of before) {
    // Here 'owner' at first just means that the person is not on the list. The next condition
    // removes those who don't own the task.
    const role = wanted.includes(row.company_user_id) ? 'assigned' : 'owner';
    if (role === 'owner' && row.company_user_id !== task.owner) {
      records.taskUsers = records.taskUsers.filter((other) => other !== row);
      notifyOfTaskUser('DELETE_TASK_USER', row, task, call);
      notifyOfNews(moveOf('UNASSIGNED_TASK', row.company_user_id, task, call), task, call);
    } else if (role !== row.role) notifyOfTaskUser('TASK_USER', change(records.taskUsers, row, { role }), task, call);
  }
  // Newcomers were compared with the earlier rows alone, so [5, 5] holds the same person twice;
  // without the set, 5 would get two rows.
  for (const id of new Set(newcomers)) {
    notifyOfTaskUser('TASK_USER', putOnTask(task, id, 'assigned', call), task, call);
    notifyOfNews(moveOf('ASSIGNED_TASK', id, task, call), task, call);
  }
}

/** Gives a task's new owner a place on it. The former one stays only when assigned. */
export function passOwnership(task: TaskRow, former: number | null, call: Call): void {
  const { records } = call;
  // Searches the current records on every call, so the second search sees the list without the
  // former owner's row.
  const rowOf = (id: number | null) =>
    records.taskUsers.find((row) => row.task_id === task.id && row.company_user_id === id);
  const left = rowOf(former);
  if (left?.role === 'owner') {
    records.taskUsers = records.taskUsers.filter((row) => row !== left);
    notifyOfTaskUser('DELETE_TASK_USER', left, task, call);
  }
  // A new owner who is already assigned keeps that row and role, which also prevents a second row
  // for the same person.
  if (task.owner && !rowOf(task.owner)) {
    notifyOfTaskUser('TASK_USER', putOnTask(task, task.owner, 'owner', call), task, call);
  }
}

/** Somebody's coming or going. */
export function moveOf(
  item_type: 'ASSIGNED_TASK' | 'UNASSIGNED_TASK',
  id: number,
  { project_id }: TaskRow,
  { records, me }: Call,
): News {
  const { name } = records.companyUsers.find((member) => member.id === id)!;
  const [key, onTheirOwn, move] =
    item_type === 'ASSIGNED_TASK'
      ? (['taskAssigned', 'joined the task', `put ${name} on the task`] as const)
      : (['taskUnassigned', 'left the task', `took ${name} off the task`] as const);
  // The notice is for the person moved and nobody else. As giveNotice skips the caller, joining or
  // leaving by oneself sends none.
  const isFor = (reader: CompanyUserRow) => reader.id === id && wantsNotice(reader, key, project_id, records);
  return { text: id === me.id ? onTheirOwn : move, notice: { item_type, isFor } };
}

/** Links somebody to a task. */
export function putOnTask(
  task: TaskRow,
  company_user_id: number,
  role: TaskUserRow['role'],
  { records, me }: Call,
): TaskUserRow {
  // Checks nothing and sends no event: callers make sure that the person has no row yet and tell
  // the others. People who put themselves on a task have seen it.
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
