import { useMemo } from 'react';
import { useSelect } from '#core/store/useAppContext.ts';
import { usePlannerState } from '../state/PlannerState.ts';
import { type TodaySection, todaySections } from './todaySections.ts';

const NO_PLAN = {};

/** The tasks that want attention today, by their reason. */
export function useTodaySections(): readonly TodaySection[] {
  const { today, tasks, planner, projectIds } = usePlannerState();
  const taskUsers = useSelect('taskUsers', (rows) => rows);
  const statuses = useSelect('statusLists', (rows) => rows);
  const me = useSelect('userData', (userData) => userData?.companyUser.id);
  const plan = planner?.plan ?? NO_PLAN;
  return useMemo(
    () => todaySections({ today, me, tasks, taskUsers, statuses, plan, projectIds }),
    [today, me, tasks, taskUsers, statuses, plan, projectIds],
  );
}
