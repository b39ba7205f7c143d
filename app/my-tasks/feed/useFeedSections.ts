/*
 * Picks the builder for the mode and feeds it from the store: the caller brings the tasks and
 * projects, the store the users, statuses, blockers and the person. The result is memoized, so the
 * sections keep their identity until an input changes.
 */
import { useMemo } from 'react';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useToday } from '#ui/hooks/useToday.ts';
import { type FeedSection, feedSections, laterSections, waitingSections } from './feedSections.ts';
import { worklistSections } from './worklistSections.ts';

/** What the feed is about. */
export type FeedMode = 'attention' | 'today' | 'waiting' | 'later';

export function useFeedSections(
  mode: FeedMode,
  tasks: readonly Task[],
  projectIds: readonly Project['id'][],
): readonly FeedSection[] {
  const me = useSelect('userData', (userData) => userData?.companyUser);
  const taskUsers = useSelect('taskUsers', (rows) => rows);
  const statuses = useSelect('statusLists', (rows) => rows);
  const blockers = useSelect('taskBlockers', (all) => all);
  const today = useToday();
  // A caller that builds a new `tasks` or `projectIds` array on each render gets new sections each
  // time.
  return useMemo(() => {
    const source = { tasks, taskUsers, statuses, me: me?.id, today, projectIds };
    if (mode === 'today') return worklistSections({ ...source, blockers });
    if (mode === 'waiting') return waitingSections(source);
    if (mode === 'later') return laterSections(source);
    // What is left is 'attention', which also takes the person's own review cycle.
    return feedSections(source, me?.feed_review_cycle_business_days);
  }, [mode, tasks, taskUsers, statuses, blockers, me, today, projectIds]);
}
