import { useMemo, useState } from 'react';
import { STATUS_COMPLETED } from '#core/lib/statuses.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { NO_FILTERS, type TaskFilters } from '#core/tasks/taskFilters.ts';
import { useSearchText } from '#ui/browse/useSearchText.ts';
import { doneChoices } from './doneChoices.ts';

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
  const [doneStatus, setDoneStatus] = useState<string>(STATUS_COMPLETED);
  if (doneIn !== undefined && doneIn !== visit) setDoneIn(undefined);
  const isDone = doneIn === visit;
  const statuses = useSelect('statusLists', (all) => all);
  const project = useSelect('selectedProject', (selected) => selected);
  const choices = useMemo(() => doneChoices(statuses, project), [statuses, project]);
  const chosen = choices.find(({ value }) => value === doneStatus) ?? choices[0]!; // another project may lack it

  /** One request, also while a search is still being typed. */
  const filter = (changes: Partial<TaskFilters>) => onFilter({ search: search.take(), ...changes });

  return {
    filter,
    search,
    isAll,
    setIsAll,
    done: isDone ? chosen.value : undefined,
    doneChoices: choices,
    setDoneStatus,
    toggleDone() {
      setDoneIn(isDone ? undefined : visit);
      const { sort, user, tag } = NO_FILTERS;
      filter(isDone ? { user, tag } : { sort });
    },
  };
}
