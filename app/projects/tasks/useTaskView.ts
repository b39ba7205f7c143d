import { useState } from 'react';
import { useSearchText } from '#components/tasks/browse/useSearchText.ts';
import type { Project } from '#core/records/project.ts';
import { NO_FILTERS, type TaskFilters } from '#core/tasks/taskFilters.ts';
import type { DoneStatus } from './DoneHeading.tsx';

export type TaskView = ReturnType<typeof useTaskView>;

/** How the tasks of a project are looked at, as far as the address doesn't say it. */
export function useTaskView(
  projectId: Project['id'],
  filters: TaskFilters,
  onFilter: (changes: Partial<TaskFilters>) => void,
) {
  const search = useSearchText(filters.search, (text) => onFilter({ search: text }));
  const [isAll, setIsAll] = useState(false);
  /** The project whose finished tasks are in view: any other one begins with its open ones. */
  const [doneOf, setDoneOf] = useState<Project['id']>();
  const [doneStatus, setDoneStatus] = useState<DoneStatus>('completed');
  const isDone = doneOf === projectId;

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
      setDoneOf(isDone ? undefined : projectId);
      const { sort, user, tag } = NO_FILTERS;
      filter(isDone ? { user, tag } : { sort });
    },
  };
}
