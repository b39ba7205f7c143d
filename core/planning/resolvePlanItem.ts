import { commitmentPlainText } from '../lib/commitmentText.ts';
import type { Id } from '../lib/sameId.ts';
import { readDay } from '../lib/time.ts';
import type { Commitment, PlannedLead } from '../records/planning.ts';
import type { Task } from '../records/task.ts';
import type { Identified } from '../store/lists.ts';
import { memoizeByList } from '../store/memoizeByList.ts';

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

export interface PlannedLeadItem extends Pick<PlannedLead, 'id' | 'title' | 'who' | 'lead_id'> {
  readonly kind: 'lead';
}

export const commitmentEntryId = (id: Commitment['id']) => `commitment_${id}`;

/** The commitment that an entry stands for; none for tasks and leads. */
export const commitmentIdOf = (entryId: string): number | undefined =>
  entryId.startsWith('commitment_') ? Number(entryId.slice('commitment_'.length)) : undefined;

export const commitmentTitle = ({ description }: Pick<Commitment, 'description'>) =>
  commitmentPlainText(description) || 'Commitment';

/** Keep the same lists while nothing changes: they are searched for every card. */
export function resolvePlanItem(
  entryId: Id,
  tasks: readonly Task[] = [],
  commitments: readonly Commitment[] = [],
  leads: readonly PlannedLead[] = [],
): PlanItem | undefined {
  const id = String(entryId);
  const commitmentId = commitmentIdOf(id);
  if (id.startsWith('lead_')) return leadItem(findById(leads, id));
  if (commitmentId !== undefined) return commitmentItem(findById(commitments, commitmentId));
  return taskItem(findById(tasks, id));
}

const byId = memoizeByList((rows: readonly Identified[]) => new Map(rows.map((row) => [String(row.id), row])));

/** For what many cards look for in the same list. */
export const findById = <Row extends Identified>(rows: readonly Row[], id: Id) =>
  byId(rows).get(String(id)) as Row | undefined;

export function taskItem(task: Task | undefined): PlannedTask | undefined {
  if (!task) return undefined;
  const { id, title, project_id, due_date, priority, status } = task;
  return { kind: 'task', id, title, project_id, due: toDay(due_date), priority, status };
}

export function commitmentItem(commitment: Commitment | undefined): PlannedCommitment | undefined {
  if (!commitment) return undefined;
  const { project_id, task_id, due_date, made_by_company_user_id: made_by } = commitment;
  return {
    kind: 'commitment',
    id: commitmentEntryId(commitment.id),
    title: commitmentTitle(commitment),
    project_id,
    task_id,
    due: toDay(due_date),
    made_by,
  };
}

export const leadItem = (lead: PlannedLead | undefined): PlannedLeadItem | undefined =>
  lead && { kind: 'lead', id: lead.id, title: lead.title, who: lead.who, lead_id: lead.lead_id };

const toDay = (date: string | null) => readDay(date)?.format('YYYY-MM-DD') ?? null;
