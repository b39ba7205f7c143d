import { useState } from 'react';
import { NO_FILTERS, type TaskFilters } from '#core/tasks/taskFilters.ts';
import { useSearchText } from '#ui/browse/useSearchText.ts';
import type { DoneStatus } from './DoneHeading.tsx';

export type TaskView = ReturnType<typeof useTaskView>;

/** How the tasks of a project are looked at, as far as the address doesn't say it. */
export function useTaskView(
  /** Each begins with the open tasks. */
  visit: string,
  filters: TaskFilters,
  onFilter: (changes: Partial<TaskFilters>) => void,
) {
  const search = useSearchText(filters.search, (text) => onFilter({ search: text }));
  const [isAll, setIsAll] = useState(false);
  /** The visit in which the finished tasks are in view. */
  const [doneIn, setDoneIn] = useState<string>();
  const [doneStatus, setDoneStatus] = useState<DoneStatus>('completed');
  if (doneIn !== undefined && doneIn !== visit) setDoneIn(undefined);
  const isDone = doneIn === visit;

  /** One request, also while a search is still being typed. */
  const filter = (changes: Partial<TaskFilters>) => onFilter({ search: search.take(), ...changes });

  return {
    filter,
    search,
    isAll,
    setIsAll,
    done: isDone ? doneStatus : undefined,
    setDoneStatus,
    toggleDone() {
      setDoneIn(isDone ? undefined : visit);
      const { sort, user, tag } = NO_FILTERS;
      filter(isDone ? { user, tag } : { sort });
    },
  };
}
