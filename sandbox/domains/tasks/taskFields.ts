/*
 * Turns the values that somebody sends for a task into a partial row, without writing it to the
 * records. The rights to the money fields are settled first, on a copy of what was sent. Then
 * readFields runs the readers from readersFor over that copy, one for each field. What depends on
 * more than one value comes last: the contract and pull request, a move to another project, tags,
 * files, the time of approval and the recurrence group. A due date that is settled from a task's
 * chat takes the same path, with nothing but due_date sent.
 */
import { randomUUID } from 'node:crypto';
import { safeLink } from '#core/lib/links.ts';
import { TASK_PRIORITIES } from '#core/lib/priorities.ts';
import { readDay } from '#core/lib/time.ts';
import { type Call, invalid, Refusal } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import {
  amount,
  isEmpty,
  isYes,
  line,
  oneOf,
  orNone,
  readFields,
  required,
  text,
  Unreadable,
} from '../../sentFields.ts';
import { workflowOf } from '../company/statuses.ts';
import { visibleProjects } from '../projects/projects.ts';
import { NO_DATE } from './dueDay.ts';
import { taskFiles, vaultsOf } from './taskFiles.ts';
import type { TaskRow } from './taskRecords.ts';

/**
 * For anybody but an admin these may arrive empty, but not with a value.
 */
const MONEY = ['fixed_price', 'worker_fixed_payout', 'worker_payout_approved'] as const;

/** What its work costs the client, and what is merged. */
const FOR_TEAM = ['project_contract_id', 'pr'] as const;

/** The new values of a task, from the fields that somebody sends. Refuses them together, each with its reason. */
export function readTaskFields(task: TaskRow, call: Call): Partial<TaskRow> {
  const { me, records, clock } = call;
  // A copy, because the deletions below must not reach call.sent, which belongs to the caller.
  const sent = { ...call.sent };
  if (me.user_role !== 'admin') {
    // The check has to come before the deletion, or a real amount would be dropped without a word.
    // Empty fields are then removed so that they can't overwrite the amounts that the task has.
    if (MONEY.some((field) => !isEmpty(sent[field]))) throw new Refusal(403, 'Only owners change what a task costs.');
    for (const field of MONEY) delete sent[field]; // pages send back the nothing that they were shown
  }
  const fields = readFields(readersFor(task, call), sent);
  // Compares with the stored values, so a guest whose page sends an unchanged contract back is not
  // refused.
  const isForTeam = FOR_TEAM.some((field) => fields[field] !== undefined && fields[field] !== task[field]);
  if (me.user_role === 'guest_user' && isForTeam) {
    throw new Refusal(403, 'Only the team chooses the contract and the pull request of a task.');
  }

  // Undefined means that no project was sent, while null is a choice: the task leaves its project.
  // With ?? the two would be mixed up.
  const project_id = fields.project_id === undefined ? task.project_id : fields.project_id;
  if (project_id !== task.project_id) refuseMove(task, call);
  const tagIds = records.tags.filter((tag) => tag.project_id === project_id).map((tag) => tag.id);
  // An approval that is sent again keeps its first time.
  const approvedAt = task.worker_payout_approved_at ?? serverTime(clock.now());
  // The order of the spreads matters. A move first empties the tags and the contract, then a
  // contract sent along with it replaces that null, and sent tags replace the empty list, as far
  // as they belong to the new project. A condition that isn't met spreads nothing, so its field
  // stays out of the result.
  return {
    ...(project_id !== task.project_id && { tag_ids: [], project_contract_id: null }), // both are the project's
    ...fields,
    ...(Array.isArray(sent.tags) && {
      tag_ids: tagIds.filter((id) => (sent.tags as unknown[]).map(Number).includes(id)),
    }),
    ...(Array.isArray(sent.attachments) && { files: taskFiles(sent.attachments, task, records) }),
    ...(sent.worker_payout_approved !== undefined && {
      worker_payout_approved_at: isYes(sent.worker_payout_approved) ? approvedAt : null,
    }),
    ...(fields.recurrence_type ? { recurrence_group_id: task.recurrence_group_id ?? randomUUID() } : undefined),
  };
}

/** Sub-tasks go where their task goes, and logins have to be sealed for the people of the new project. */
function refuseMove(task: TaskRow, { records }: Call): void {
  if (task.parent_task_id) throw invalid({ project_id: ['A sub-task moves with its task.'] });
  // The task's own files count as well as those of its direct sub-tasks: a login kept with either
  // stops the move.
  const moving = records.tasks.filter((row) => row.id === task.id || row.parent_task_id === task.id);
  if (moving.some((row) => vaultsOf(row, records).length > 0)) {
    throw invalid({ project_id: ['Its files hold logins, which only their people can take to another project.'] });
  }
}

function readersFor(task: TaskRow, call: Call) {
  const { records, me } = call;
  return {
    title: (value) => {
      if (!line(value)) throw new Unreadable('A task needs a title.');
      return String(value);
    },
    detail: text,
    note: text,
    project_id: (value) => {
      // For a guest an empty value goes on to the search below, matches no project and is refused.
      if (isEmpty(value) && me.user_role !== 'guest_user') return null;
      const project = visibleProjects(call).find(({ id }) => id === value);
      if (!project) throw new Unreadable('There is no such project.');
      return project.id;
    },
    project_contract_id: amount,
    status: (value) => {
      const statuses = workflowOf(records, task.owner_company_id);
      // "available" is accepted on top of the workflow of the company that owns the task,
      // whichever company the sender belongs to.
      const known = [...statuses.map((row) => row.value), 'available'].find((status) => status === value);
      if (!known) throw new Unreadable('There is no such status.');
      return known;
    },
    priority: (value) => orNone(oneOf(...TASK_PRIORITIES.map((row) => row.value)))(value) ?? '',
    due_date: dueDate,
    owner: orNone((value) => {
      // An owner has to be from the company that owns the task. The id may come as text, hence
      // Number.
      const member = records.companyUsers.find(
        ({ id, company_id }) => id === Number(value) && company_id === task.owner_company_id,
      );
      if (!member) throw new Unreadable('There is no such person.');
      return member.id;
    }),
    estimate: amount,
    fixed_price: amount,
    worker_fixed_payout: amount,
    external_task_url: text,
    branch: text,
    pr: (value) => (isEmpty(value) ? null : required(safeLink(String(value)))),
    needs_direction: isYes,
    recurrence_type: orNone(oneOf('after_completion', 'fixed_schedule')),
    recurrence_interval: (value) => {
      const interval = amount(value);
      // 1000 still passes and 1001 is refused; an interval of null or 0 skips the check.
      if (interval && interval > 1000) throw new Unreadable('That is too far away.');
      return interval;
    },
    recurrence_unit: orNone(oneOf('days', 'weeks', 'months', 'years')),
    recurrence_schedule: orNone(oneOf('first_of_month', 'days_from_end', 'day_of_week', 'day_of_month')),
    recurrence_active: isYes,
  } satisfies { [Field in keyof TaskRow]?: (value: unknown) => TaskRow[Field] };
}

/** A day, with or without a time. */
function dueDate(value: unknown): string {
  if (isEmpty(value) || String(value).startsWith('0000')) return NO_DATE;
  // "2026-03-09" becomes "2026-03-09 00:00:00", and "2026-03-09T14:30:00Z" becomes "2026-03-09
  // 14:30:00": what follows the seconds is dropped, without converting between zones. Text that
  // doesn't match leaves day undefined.
  const [, day, time = '00:00:00'] = /^(\d{4}-\d\d-\d\d)(?:[ T](\d\d:\d\d:\d\d).*)?$/.exec(String(value)) ?? [];
  // The pattern alone would let 2026-13-45 through, so readDay has to accept the day too.
  if (!day || !readDay(day)) throw new Unreadable('The due date is no day.');
  return `${day} ${time}`;
}
