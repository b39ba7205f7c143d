import { commitmentPlainText } from '../lib/commitmentText.ts';
import type { Id } from '../lib/sameId.ts';
import { readDay } from '../lib/time.ts';
import type { Commitment, PlannedLead } from '../records/planning.ts';
import type { Task } from '../records/task.ts';
import { findById } from '../store/findById.ts';

/** What an entry of the plan stands for, ready to be shown. */
export type PlanItem = PlannedTask | PlannedCommitment | PlannedLeadItem;

export interface PlannedTask extends Pick<Task, 'id' | 'title' | 'project_id' | 'priority' | 'status'> {
  readonly kind: 'task';
  /** "YYYY-MM-DD". */
  readonly due: string | null;
}

export interface PlannedCommitment extends Pick<Commitment, 'project_id' | 'task_id'> {
  readonly kind: 'commitment';
  /** Of the plan entry. */
  readonly id: string;
  readonly title: string;
  readonly due: string | null;
  readonly made_by: Commitment['made_by_company_user_id'] | null;
}

interface PlannedLeadItem extends Pick<PlannedLead, 'id' | 'title' | 'who' | 'lead_id'> {
  readonly kind: 'lead';
}

export const commitmentEntryId = (id: Commitment['id']) => `commitment_${id}`;

/** Whether an entry stands for a task, whose id it has. */
export const isTaskEntry = (entryId: string) => !/^(commitment|lead)_/.test(entryId);

/** The commitment that an entry stands for; none for tasks and leads. */
export const commitmentIdOf = (entryId: string): number | undefined =>
  entryId.startsWith('commitment_') ? Number(entryId.slice('commitment_'.length)) : undefined;

export const commitmentTitle = ({ description }: Pick<Commitment, 'description'>) =>
  commitmentPlainText(description) || 'Commitment';

/**
 * Gives the same item until its record changes. Keep the same lists while nothing changes: they are searched for every
 * card.
 */
export function resolvePlanItem(
  entryId: Id,
  tasks: readonly Task[] = [],
  commitments: readonly Commitment[] = [],
  leads: readonly PlannedLead[] = [],
): PlanItem | undefined {
  const id = String(entryId);
  if (id.startsWith('lead_')) return itemOf(findById(leads, id), describeLead);
  const commitmentId = commitmentIdOf(id);
  if (commitmentId === undefined) return itemOf(findById(tasks, id), describeTask);
  return itemOf(findById(commitments, commitmentId), describeCommitment);
}

const items = new WeakMap<object, PlanItem>();

function itemOf<Row extends object>(row: Row | undefined, describe: (row: Row) => PlanItem): PlanItem | undefined {
  if (!row) return undefined;
  const item = items.get(row) ?? describe(row);
  items.set(row, item);
  return item;
}

const describeLead = ({ id, title, who, lead_id }: PlannedLead): PlannedLeadItem => ({
  kind: 'lead',
  id,
  title,
  who,
  lead_id,
});

const describeTask = ({ id, title, project_id, due_date, priority, status }: Task): PlannedTask => ({
  kind: 'task',
  id: String(id), // plans name tasks by texts, and some servers by numbers
  title,
  project_id,
  due: toDay(due_date),
  priority,
  status,
});

const describeCommitment = (commitment: Commitment): PlannedCommitment => ({
  kind: 'commitment',
  id: commitmentEntryId(commitment.id),
  title: commitmentTitle(commitment),
  project_id: commitment.project_id,
  task_id: commitment.task_id,
  due: toDay(commitment.due_date),
  made_by: commitment.made_by_company_user_id,
});

const toDay = (date: string | null) => readDay(date)?.format('YYYY-MM-DD') ?? null;
