import type { TaskUser } from '../records/task.ts';

type People = readonly TaskUser[];

/** How somebody plans with a task, as their row of it says. */
const MARKS = ['next_work_day', 'later_at', 'parked_at', 'snooze_until', 'today_dismissed_on'] as const;

export const hasPlans = (row: TaskUser): boolean => MARKS.some((mark) => row[mark]);

/** A mark that somebody's row of a task is to have again. */
export interface FormerMark {
  readonly personId: TaskUser['company_user_id'];
  readonly mark: (typeof MARKS)[number];
  readonly value: string | null;
}

/**
 * What people had planned with a task before somebody's step, where that changed it and nobody has since. Who leaves a task
 * and comes back gets a new row, without marks.
 */
export function formerMarks(before: People, after: People, now: People): readonly FormerMark[] {
  const find = ({ company_user_id }: TaskUser, rows: People) =>
    rows.find((row) => row.company_user_id === company_user_id);
  return before.flatMap((row) => {
    const [then, present] = [find(row, after), find(row, now)];
    if (then && !present) return []; // somebody else has taken them off
    return MARKS.flatMap((mark) => {
      const left = then && then.id === present?.id ? then[mark] : null;
      const isUndone = (row[mark] || null) !== (left || null) && (present?.[mark] || null) === (left || null);
      return isUndone ? [{ personId: row.company_user_id, mark, value: row[mark] }] : [];
    });
  });
}
