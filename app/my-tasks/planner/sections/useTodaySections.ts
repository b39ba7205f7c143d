import { useMemo } from 'react';
import { useSelect } from '#core/store/useAppContext.ts';
import { usePlannerState } from '../state/PlannerState.ts';
import { tasksForToday, todaySections } from './todaySections.ts';

const NO_PLAN = {};

/** The tasks that want attention today: by their reason, and as one list for the schedule of the day. */
export function useTodaySections() {
  const { today, tasks, planner, projectIds } = usePlannerState();
  const taskUsers = useSelect('taskUsers', (rows) => rows);
  const me = useSelect('userData', (userData) => userData?.companyUser.id);
  const plan = planner?.plan ?? NO_PLAN;
  return useMemo(() => {
    const sections = todaySections({ today, me, tasks, taskUsers, plan, projectIds });
    return { sections, todayTasks: tasksForToday(sections) };
  }, [today, me, tasks, taskUsers, plan, projectIds]);
}
