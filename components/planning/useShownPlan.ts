import { useMemo } from 'react';
import { ownDays, withOwnDays } from '#core/planning/withOwnDays.ts';
import type { DayPlan } from '#core/records/planning.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useToday } from '#ui/hooks/useToday.ts';

/** What stands on which day, also by a task's own day. None until the plan is there. */
export function useShownPlan(): DayPlan | undefined {
  const today = useToday();
  const plan = useSelect('planner', (planner) => planner?.plan);
  const me = useSelect('userData', (userData) => userData?.companyUser.id);
  const own = useSelect('taskUsers', (rows) => ownDays(rows, me));
  return useMemo(() => plan && withOwnDays(today, plan, own), [today, plan, own]);
}
