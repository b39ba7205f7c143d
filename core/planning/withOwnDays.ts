import { type Id, sameId } from '../lib/sameId.ts';
import type { DayPlan, PlanEntry } from '../records/planning.ts';
import type { TaskUser } from '../records/task.ts';

type OwnDay = Pick<TaskUser, 'task_id' | 'next_work_day'>;

/** The person's own rows of tasks to which they gave a day, always in the same order. */
export const ownDays = (taskUsers: readonly TaskUser[], me: Id | undefined): readonly TaskUser[] =>
  taskUsers
    .filter(({ company_user_id, next_work_day }) => next_work_day && sameId(company_user_id, me))
    .sort((one, other) => one.id - other.id);

/**
 * What stands on which day. People also give a task a day without writing that into their plan: it stands there, below the
 * plan's own entries, unless the plan has it on a day from today on.
 */
export function withOwnDays(today: string, plan: DayPlan, own: readonly OwnDay[]): DayPlan {
  const planned = new Map(
    Object.entries(plan).flatMap(([day, entries]) => entries.map(({ id }) => [id, day] as const)),
  );
  const added = new Map<string, PlanEntry[]>();
  const movedOn = new Set<PlanEntry['id']>();
  for (const { task_id, next_work_day } of own) {
    const id = String(task_id);
    const day = next_work_day?.slice(0, 10) ?? '';
    const dayInPlan = planned.get(id) ?? '';
    if (day <= dayInPlan || dayInPlan >= today) continue;
    if (dayInPlan) movedOn.add(id);
    added.set(day, [...(added.get(day) ?? []), { id }]);
  }
  if (added.size === 0) return plan;
  const days = Object.entries(plan).map(([day, entries]) => {
    return [day, entries.some(({ id }) => movedOn.has(id)) ? entries.filter(({ id }) => !movedOn.has(id)) : entries];
  });
  const all = Object.fromEntries(days) as Record<string, readonly PlanEntry[]>;
  for (const [day, entries] of added) all[day] = [...(all[day] ?? []), ...entries];
  return all;
}
