import { randomUUID } from 'node:crypto';
import { TASK_PRIORITIES } from '#core/lib/priorities.ts';
import { readDay } from '#core/lib/time.ts';
import { type Call, invalid, Refusal } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { NO_DATE, type TaskRow } from '../../demo/tasks.ts';
import { visibleProjects } from '../projects/projects.ts';
import { workflowOf } from '../company/statuses.ts';
import { taskFiles } from './taskFiles.ts';

/** What is wrong with a field, in words for whoever filled it in. */
class Unreadable extends Error {}

/** Reads one field as it was sent, or throws `Unreadable`. Numbers may be texts as typed, an empty text is none. */
type Reader<Value> = (value: unknown, task: TaskRow, call: Call) => Value;

const isEmpty = (value: unknown) => value === null || value === undefined || value === '' || value === false;
const text: Reader<string | null> = (value) => (isEmpty(value) ? null : String(value));
const flag: Reader<boolean> = (value) => value === true || value === 1 || value === '1' || value === 'true';

const amount: Reader<number | null> = (value) => {
  if (isEmpty(value)) return null;
  const number = Number(value);
  if (!(number >= 0 && number < Infinity)) throw new Unreadable('This is no amount.');
  return number;
};

const oneOf =
  <Value extends string>(...values: readonly Value[]): Reader<Value | null> =>
  (value) => {
    if (isEmpty(value)) return null;
    const known = values.find((candidate) => candidate === value);
    if (!known) throw new Unreadable(`"${String(value)}" is not possible here.`);
    return known;
  };

const priority = oneOf(...TASK_PRIORITIES.map((row) => row.value));

/** A day, with or without a time. */
const dueDate: Reader<string> = (value) => {
  if (isEmpty(value) || String(value).startsWith('0000')) return NO_DATE;
  const [, day, time = '00:00:00'] = /^(\d{4}-\d\d-\d\d)(?:[ T](\d\d:\d\d:\d\d).*)?$/.exec(String(value)) ?? [];
  if (!day || !readDay(day)) throw new Unreadable('The due date is no day.');
  return `${day} ${time}`;
};

const READERS = {
  title: (value) => {
    if (isEmpty(value) || !String(value).trim()) throw new Unreadable('A task needs a title.');
    return String(value);
  },
  detail: text,
  note: text,
  project_id: (value, _task, call) => {
    if (isEmpty(value) && call.me.user_role !== 'guest_user') return null;
    const project = visibleProjects(call).find(({ id }) => id === value);
    if (!project) throw new Unreadable('There is no such project.');
    return project.id;
  },
  project_contract_id: amount,
  status: (value, task, { records }) => {
    const statuses = workflowOf(records, task.owner_company_id);
    const known = [...statuses.map((row) => row.value), 'available'].find((status) => status === value);
    if (!known) throw new Unreadable('There is no such status.');
    return known;
  },
  priority: (value, ...rest) => priority(value, ...rest) ?? '',
  due_date: dueDate,
  owner: (value, task, { records }) => {
    if (isEmpty(value)) return null;
    const member = records.companyUsers.find(
      ({ id, company_id }) => id === Number(value) && company_id === task.owner_company_id,
    );
    if (!member) throw new Unreadable('There is no such person.');
    return member.id;
  },
  estimate: amount,
  fixed_price: amount,
  worker_fixed_payout: amount,
  external_task_url: text,
  branch: text,
  needs_direction: flag,
  recurrence_type: oneOf('after_completion', 'fixed_schedule'),
  recurrence_interval: (value, ...rest) => {
    const interval = amount(value, ...rest);
    if (interval && interval > 1000) throw new Unreadable('That is too far away.');
    return interval;
  },
  recurrence_unit: oneOf('days', 'weeks', 'months', 'years'),
  recurrence_schedule: oneOf('first_of_month', 'days_from_end', 'day_of_week', 'day_of_month'),
  recurrence_active: flag,
} satisfies { [Field in keyof TaskRow]?: Reader<TaskRow[Field]> };

const MONEY = ['fixed_price', 'worker_fixed_payout', 'worker_payout_approved'] as const;

/** The new values of a task, from the fields that somebody sends. Refuses them together, each with its reason. */
export function readTaskFields(task: TaskRow, call: Call): Partial<TaskRow> {
  const { sent, me, records, clock } = call;
  const isOwner = me.user_role === 'admin';
  if (!isOwner && MONEY.some((field) => !isEmpty(sent[field]))) {
    throw new Refusal(403, 'Only owners change what a task costs.');
  }
  const fields: Partial<Record<keyof typeof READERS, unknown>> = {};
  const errors: Record<string, string[]> = {};
  for (const field of Object.keys(READERS) as (keyof typeof READERS)[]) {
    if (sent[field] === undefined || (!isOwner && MONEY.some((name) => name === field))) continue;
    try {
      fields[field] = READERS[field](sent[field], task, call);
    } catch (error) {
      if (!(error instanceof Unreadable)) throw error;
      errors[field] = [error.message];
    }
  }
  if (Object.keys(errors).length > 0) throw invalid(errors);

  const project_id = 'project_id' in fields ? fields.project_id : task.project_id;
  const tagIds = records.tags.filter((tag) => tag.project_id === project_id).map((tag) => tag.id);
  const isApproved = flag(sent.worker_payout_approved, task, call);
  return {
    ...(project_id !== task.project_id && { tag_ids: [], project_contract_id: null }), // both are the project's
    ...(fields as Partial<TaskRow>),
    ...(Array.isArray(sent.tags) && {
      tag_ids: tagIds.filter((id) => (sent.tags as unknown[]).map(Number).includes(id)),
    }),
    ...(Array.isArray(sent.attachments) && { files: taskFiles(sent.attachments, task, records) }),
    ...(isOwner &&
      sent.worker_payout_approved !== undefined && {
        worker_payout_approved_at: isApproved ? (task.worker_payout_approved_at ?? serverTime(clock.now())) : null,
      }),
    ...(fields.recurrence_type ? { recurrence_group_id: task.recurrence_group_id ?? randomUUID() } : undefined),
  };
}
