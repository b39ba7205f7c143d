import type { Task, TaskUser } from '../records/task.ts';
import type { TaskChanges } from '../services/tasks.ts';
import { type FormerMark, formerMarks } from './formerMarks.ts';
import type { TaskEdit } from './taskEdits.ts';

type People = readonly TaskUser[];
type PersonId = TaskUser['company_user_id'];

/** What somebody's step has made of a task. */
export interface TaskStep {
  /** The record as it was. */
  readonly before: Task;
  /** The fields that are others now. */
  readonly changed: TaskEdit;
  readonly peopleBefore: People;
  readonly peopleAfter: People;
}

interface UndoneStep {
  readonly fields: Omit<TaskChanges, 'id'>;
  /** Who is put back on the task. */
  readonly joining: readonly PersonId[];
  /** Who is taken off it again. */
  readonly leaving: readonly PersonId[];
  /** For when those people are there. */
  readonly marks: readonly FormerMark[];
}

/** What takes a step back on the task as it is `now`. Whatever has been changed since, by anybody, stays. */
export function undoneStep(step: TaskStep, now: { readonly task: Partial<Task>; readonly people: People }): UndoneStep {
  const { peopleBefore: before, peopleAfter: after } = step;
  return {
    fields: formerFields(step, now.task),
    joining: missing(before, after).filter((id) => !isAssigned(id, now.people)),
    leaving: missing(after, before).filter((id) => isAssigned(id, now.people)),
    marks: formerMarks(before, after, now.people),
  };
}

/** Ids come as numbers or as text, and "" is none. */
const isSame = (one: unknown, other: unknown) => String(one ?? '') === String(other ?? '');

const isBare = ({ tags = [], project_contract_id }: Partial<Task>) => tags.length === 0 && !project_contract_id;

function formerFields({ before, changed }: TaskStep, now: Partial<Task>): Omit<TaskChanges, 'id'> {
  const { project_id, project_contract_id, tags, parent_task_id, status } = before;
  if (changed.project_id !== undefined && !isSame(project_id, changed.project_id)) {
    const placed = { project_contract_id, tags: tags.map(({ id }) => id) }; // both are the project's own
    // It is back, as a sub-task comes back with its task: what is missing is all that is left to do.
    if (isSame(now.project_id, project_id)) return isBare(now) && !isBare(before) ? placed : {};
    return isSame(now.project_id, changed.project_id) && !parent_task_id ? { project_id, ...placed } : {};
  }
  const isUndone = (field: 'status' | 'priority' | 'owner' | 'project_contract_id' | 'worker_fixed_payout') =>
    field in changed && !isSame(before[field], changed[field]) && isSame(now[field], changed[field]);
  /** Where somebody reopens a task who may not approve payouts, the step doesn't say so. */
  const wasApproved = before.worker_payout_approved && changed.worker_payout_approved === false;
  /** That was for this amount, and for finished work. */
  const isApproved = (field: 'worker_fixed_payout' | 'status') => wasApproved && isSame(now[field], before[field]);
  return {
    ...(isUndone('status') && {
      status,
      changed_status_at: before.changed_status_at,
      ...(status === 'available' && { force_available: true }), // it was on the job board already
      ...(isApproved('worker_fixed_payout') && { worker_payout_approved: true }),
    }),
    ...(isUndone('worker_fixed_payout') && {
      worker_fixed_payout: before.worker_fixed_payout,
      ...(isApproved('status') && { worker_payout_approved: true }),
    }),
    ...(isUndone('priority') && { priority: before.priority }),
    ...(isUndone('owner') && { owner: before.owner }),
    ...(isUndone('project_contract_id') && { project_contract_id }),
  };
}

/** An owner need not work on the task. */
const isAssigned = (id: PersonId, rows: People) =>
  rows.some((row) => row.company_user_id === id && row.role !== 'owner');
const missing = (from: People, to: People) =>
  from.map((row) => row.company_user_id).filter((id) => isAssigned(id, from) && !isAssigned(id, to));
