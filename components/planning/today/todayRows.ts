import { readDay } from '#core/lib/time.ts';
import { commitmentEntryId, commitmentTitle, resolvePlanItem } from '#core/planning/resolvePlanItem.ts';
import type { Commitment, DayPlan, PlannedLead } from '#core/records/planning.ts';
import type { Task } from '#core/records/task.ts';

/** One thing on somebody's plate. */
export interface TodayRow {
  /** Of the plan entry: a task's id, "commitment_<id>" or "lead_<id>". */
  readonly id: string;
  readonly kind: 'task' | 'commitment' | 'lead';
  readonly title: string;
  /** Whom a lead is about. */
  readonly sub?: string;
  readonly taskId?: Task['id'];
  /** Of what is there because it is due: "Nov 12". */
  readonly due?: string;
  readonly isLate?: boolean;
}

interface Known {
  /** "YYYY-MM-DD". */
  readonly today: string;
  readonly plan: DayPlan | undefined;
  /** The person's open tasks. */
  readonly tasks: readonly Task[] | undefined;
  readonly commitments: readonly Commitment[] | undefined;
  readonly leads: readonly PlannedLead[] | undefined;
}

export type TodayLists = Readonly<Record<'Planned' | 'Commitments' | 'Due', readonly TodayRow[]>>;

/** What is planned for today, and what else is due by then. Nothing stands in two lists. */
export function todayRows({ today, plan = {}, tasks = [], commitments = [], leads }: Known): TodayLists {
  const entries = plan[today] ?? [];
  const planned = new Set(entries.map(({ id }) => id));
  return {
    Planned: entries.flatMap(({ id }): TodayRow | [] => {
      const item = resolvePlanItem(id, tasks, commitments, leads);
      if (!item) return [];
      const { kind, title } = item;
      if (kind === 'lead') return { id, kind, title, sub: item.who };
      return { id, kind, title, ...(kind === 'task' && { taskId: item.id }) };
    }),
    Commitments: commitments.flatMap((commitment): TodayRow | [] => {
      const id = commitmentEntryId(commitment.id);
      const due = readDay(commitment.due_date)?.format('YYYY-MM-DD');
      if (commitment.status !== 'open' || planned.has(id) || (due && due > today)) return [];
      return { id, kind: 'commitment', title: commitmentTitle(commitment) };
    }),
    Due: tasks.flatMap(({ id: taskId, title, due_date }): TodayRow | [] => {
      const id = String(taskId);
      const day = due_date?.slice(0, 10);
      if (!day || day > today || planned.has(id)) return [];
      const due = readDay(day)?.format('MMM D');
      return due ? { id, kind: 'task', title, taskId, due, isLate: day < today } : [];
    }),
  };
}
