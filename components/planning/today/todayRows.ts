import { daysUntil } from '#core/lib/time.ts';
import { commitmentEntryId, commitmentTitle, resolvePlanItem } from '#core/planning/resolvePlanItem.ts';
import type { Commitment, PlanEntry, PlannedLead } from '#core/records/planning.ts';
import type { Task } from '#core/records/task.ts';

/** What stands on somebody's plate today. */
export interface TodayRow {
  /** Of the plan entry: a task's id, "commitment_<id>" or "lead_<id>". */
  readonly key: string;
  readonly kind: 'task' | 'commitment' | 'lead';
  readonly title: string;
  /** Whom a lead is about. */
  readonly sub?: string;
  readonly taskId?: Task['id'];
  /** Of what is there because it is due. */
  readonly due?: string;
}

interface Known {
  /** Today's entries of the plan, in their order. */
  readonly entries: readonly PlanEntry[];
  /** The person's open tasks. */
  readonly tasks: readonly Task[];
  readonly commitments: readonly Commitment[];
  readonly leads: readonly PlannedLead[];
}

const isDue = (day: string | null) => (daysUntil(day) ?? 1) <= 0;

/** What is planned for today, and what else is due by then. Nothing stands in two lists. */
export function todayRows({ entries, tasks, commitments, leads }: Known) {
  const planned = new Set(entries.map(({ id }) => id));
  return {
    Planned: entries.flatMap(({ id }): TodayRow | [] => {
      const item = resolvePlanItem(id, tasks, commitments, leads);
      if (!item) return [];
      const { kind, title } = item;
      if (kind === 'lead') return { key: id, kind, title, sub: item.who };
      return { key: id, kind, title, ...(kind === 'task' && { taskId: item.id }) };
    }),
    Commitments: commitments
      .filter(({ id, status, due_date }) => status === 'open' && !planned.has(commitmentEntryId(id)) && (!due_date || isDue(due_date)))
      .map((one): TodayRow => ({ key: commitmentEntryId(one.id), kind: 'commitment', title: commitmentTitle(one) })),
    Due: tasks.flatMap(({ id, title, due_date }): TodayRow | [] =>
      due_date && isDue(due_date) && !planned.has(String(id))
        ? { key: String(id), kind: 'task', title, taskId: id, due: due_date }
        : [],
    ),
  } as const satisfies Readonly<Record<string, readonly TodayRow[]>>;
}
