import { useEffect, useEffectEvent, useRef } from 'react';
import { withFound } from '#components/tasks/people/taskPeople.ts';
import { searchAllTasks } from '#core/services/taskLists.ts';
import { useAppContext, useSelect } from '#core/store/useAppContext.ts';
import { pause } from '#ui/loading/pause.ts';
import { usePages } from '#ui/loading/usePages.ts';
import type { TaskQuery } from './toTaskQuery.ts';

const PAUSE_MS = 500;
const PAGE_SIZE = 20;

export type TaskSearch = ReturnType<typeof useTaskSearch>;

/** Searches when the query has rested for a moment. */
export function useTaskSearch(query: TaskQuery) {
  const { getCurrentContext, setItemFn } = useAppContext();
  const search = usePages(
    JSON.stringify(query),
    async ({ page }, signal) => {
      if (page === 1) await pause(PAUSE_MS, signal);
      const { userId, acronym, title, sort, priority, clientCompanyId } = query;
      const knownPeople = await getCurrentContext('taskUsers');
      const answer = await searchAllTasks(userId, acronym, title, page, sort, priority, clientCompanyId, signal);
      if (answer.success && !signal.aborted) {
        setItemFn('taskUsers', (rows) => withFound(rows, knownPeople, answer.tasks.data));
      }
      return answer;
    },
    ({ tasks, total }) => ({ rows: tasks.data, hasMore: PAGE_SIZE * tasks.current_page < total }),
  );

  // Whoever opens a task from here may rename or delete it.
  const isViewOpen = useSelect('currentView', Boolean);
  const wasViewOpen = useRef(isViewOpen);
  const lookAgain = useEffectEvent(() => void search.reload());
  useEffect(() => {
    if (wasViewOpen.current && !isViewOpen) lookAgain();
    wasViewOpen.current = isViewOpen;
  }, [isViewOpen]);
  return search;
}
