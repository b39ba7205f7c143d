/*
 * Gathers what `poolBuckets` needs from the planner's state and the app's store, and sorts again
 * only when one of these sources changes. The memo hangs on the identity of `sources`, so it
 * relies on `useSameRecord` to hand back the former record while the fields are the same.
 */
import { useMemo } from 'react';
import { useSelect } from '#core/store/useAppContext.ts';
import { useSameRecord } from '#ui/hooks/useSameRecord.ts';
import { usePlannerState } from '../state/PlannerState.ts';
import { type Buckets, poolBuckets } from './poolBuckets.ts';

/**
 * One shared object: a `{}` written as the default below would be a new plan at each render and
 * defeat the memo.
 */
const NO_PLAN = {};

/** What is not planned yet, by what it needs. */
export function useBuckets(): Buckets {
  const { today, tasks, waitingTasks, commitments, plan = NO_PLAN, projectIds } = usePlannerState();
  const taskUsers = useSelect('taskUsers', (rows) => rows);
  const taskBlockers = useSelect('taskBlockers', (blockers) => blockers);
  const statuses = useSelect('statusLists', (rows) => rows);
  const me = useSelect('userData', (userData) => userData?.companyUser.id);
  const reviewCycle = useSelect('userData', (userData) => userData?.companyUser.feed_review_cycle_business_days);
  const sources = useSameRecord({
    today,
    me,
    tasks,
    taskUsers,
    waitingTasks,
    taskBlockers,
    commitments,
    plan,
    statuses,
    projectIds,
    reviewCycle,
  });
  return useMemo(() => poolBuckets(sources), [sources]);
}
