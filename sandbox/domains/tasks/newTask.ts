/*
 * Answers a request for a new task with the task it made earlier under the same id, or else makes
 * one. Making goes through a blank row with defaults, the sent fields read against that row, and
 * then the checks on people and on listing. Only after these does addTask write to the shared
 * records and send events, so a refusal up to there leaves no half-made task. The steps that
 * depend on who is on the task come after addTask.
 */
import { newTaskStatus } from '#core/lib/statuses.ts';
import { type Call, invalid, Refusal, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { isUuid } from '../../sentFields.ts';
import { followRoom } from '../chat/chatPlaces.ts';
import { workflowOf } from '../company/statuses.ts';
import { visibleProjects } from '../projects/projects.ts';
import { BLANK_TASK } from './blankTask.ts';
import { refuseUnready } from './listingGate.ts';
import { notifyOfNewTask, notifyOfTask } from './taskEvents.ts';
import { readTaskFields } from './taskFields.ts';
import { giveNotice } from './taskNews.ts';
import { moveOf, putOnTask, refuseStrangers } from './taskPeople.ts';
import type { TaskRow } from './taskRecords.ts';
import { clientRoomOfTask } from './taskRooms.ts';
import { findTask, isOn, isSeenBy, taskRecord, taskUserRecords } from './tasks.ts';
import { hasLeft, standInFor } from './workersOn.ts';

export const newTask: Routes = {
  'POST tasks': {
    for: 'signed-in',
    answer(call) {
      const sent = call.sent.task;
      if (typeof sent !== 'object' || !sent) throw invalid({ task: ['The task is missing.'] });
      // The fields of the task take the place of the whole request body, because createTask reads
      // them straight from `sent`.
      const task = findCreated(sent, call) ?? createTask({ ...call, sent: sent as Call['sent'] });
      return {
        task: taskRecord(task, call),
        task_users: taskUserRecords([task], call),
      };
    },
  },
};

/** The task that this request has made already: a page that got no answer sends it again. */
function findCreated({ id }: { readonly id?: unknown }, call: Call): TaskRow | undefined {
  const known = call.records.tasks.find((task) => task.id === id);
  // Sending the id of a deleted task again must not make a second row with that id.
  if (known?.deleted_at && isSeenBy(known, call)) throw new Refusal(409, 'This task was deleted meanwhile.');
  return known && findTask(known.id, call);
}

/** Makes the task that `sent` describes. */
export function createTask(call: Call): TaskRow {
  const { me, sent, clock } = call;
  const id = String(sent.id);
  // A missing id becomes the text "undefined", which is refused here like any other text that is
  // no UUID.
  if (!isUuid(id)) throw invalid({ id: ['The task needs an id.'] });
  const parent = sent.parent_task_id ? findTask(sent.parent_task_id, call) : undefined;
  if (parent?.parent_task_id) throw invalid({ parent_task_id: ['A sub-task has no sub-tasks of its own.'] });

  // A sub-task takes its parent's project, whatever project was sent.
  const project_id = parent ? parent.project_id : (sent.project_id ?? null);
  const project = visibleProjects(call).find((row) => row.id === project_id);
  const owner_company_id = parent?.owner_company_id ?? project?.owner_company_id ?? me.company_id;
  const now = serverTime(clock.now());
  const blank: TaskRow = {
    ...BLANK_TASK,
    id,
    status: newTaskStatus(workflowOf(call.records, owner_company_id), project),
    project_id: project?.id ?? null,
    parent_task_id: parent?.id ?? null,
    owner: firstOwner({ project_id: project?.id ?? null, owner_company_id }, project?.default_task_owner, call),
    owner_company_id,
    created_at: now,
    updated_at: now,
  };
  const { title = '', ...others } = sent;
  // Only an entirely empty title counts. It is then left out of the fields to read; a title of
  // spaces is still read as a title.
  const isPicture = title === '' && [sent.attachments ?? []].flat().length > 0; // which says what the task is
  const { owner, status, ...fields } = readTaskFields(blank, {
    ...call,
    sent: { ...others, project_id, ...(!isPicture && { title }) },
  });
  // Pages send the default owner, even if they have left, and guests copy what was theirs.
  const isSet = owner !== project?.default_task_owner && !(me.user_role === 'guest_user' && owner === me.id);
  // The order of the spreads matters: sent fields replace the defaults, then owner and status fall
  // back to the blank row where nothing was set. Recurrence is active once a type is given, unless
  // the request sets it to false.
  const task: TaskRow = {
    ...blank,
    ...fields,
    owner: (isSet ? owner : null) ?? blank.owner,
    status: status ?? blank.status,
    recurrence_active: Boolean(fields.recurrence_type) && fields.recurrence_active !== false,
  };
  // One id or a list will do. Empty entries go, and "4" and 4 become the same person, who is then
  // put on the task once.
  const people = new Set([sent.users ?? []].flat().filter(Boolean).map(Number));
  const isChosen = task.owner !== blank.owner;
  // The owner is checked along with the people only when it differs from the one that firstOwner
  // picked.
  refuseStrangers(task, isChosen && task.owner ? [...people, task.owner] : [...people], call);
  if (task.status === 'available') refuseUnready(task, call);

  addTask(task, people, call);
  const clientRoom = clientRoomOfTask(task, call.records);
  // This has to follow addTask, since isOn looks in the records for the people just put there.
  if (me.user_role === 'guest_user' && clientRoom && !isOn(task, me.id, call.records)) {
    followRoom({ chat_type: 'task', chat_id: id, room_type: clientRoom }, me.id, null, call); // to hear of the answer
  }
  if (parent) notifyOfTask(parent, call); // which has sub-tasks now
  return task;
}

/** The project's default task owner, else whoever makes the task. What a guest owned alone, nobody of the team would begin. */
function firstOwner(
  task: Pick<TaskRow, 'project_id' | 'owner_company_id'>,
  wanted: number | null | undefined,
  { records, me }: Call,
): number | null {
  if (wanted && !hasLeft(wanted, records)) return wanted;
  return wanted || me.user_role === 'guest_user' ? standInFor(task, records) : me.id;
}

/** Puts a new task into the records with the people who work on it, and tells everybody concerned. */
export function addTask(task: TaskRow, people: ReadonlySet<number>, call: Call): void {
  call.records.tasks.push(task);
  for (const person of people) putOnTask(task, person, 'assigned', call);
  // An owner who is also among the people keeps the single role "assigned" and gets no second row.
  if (task.owner && !people.has(task.owner)) putOnTask(task, task.owner, 'owner', call);
  notifyOfNewTask(task, `${call.me.name} created the task`, call);
  // Only the people sent get this notice; an owner who was added just above does not.
  for (const person of people) giveNotice(moveOf('ASSIGNED_TASK', person, task, call), task, call);
}
