import { useState } from 'react';
import { useFoldedSections } from '#components/tasks/browse/useFoldedSections.ts';
import { useListAddress } from '#components/tasks/browse/useListAddress.ts';
import { useSearchText } from '#components/tasks/browse/useSearchText.ts';
import { NO_LIMITS } from './all/taskLimits.ts';
import { MY_TASKS_KEYS, type MyTasksAddress } from './myTasksAddress.ts';

export type MyTasksPageState = ReturnType<typeof useMyTasksPage>;

/** How the person looks at their tasks: what the address says, and what lasts as long as the page. */
export function useMyTasksPage() {
  const { values: address, change } = useListAddress(MY_TASKS_KEYS);
  const search = useSearchText(address.search, (text) => change({ search: text }));
  const [limits, setLimits] = useState(NO_LIMITS);
  return {
    address,
    search,
    /** One request, also while a search is still being typed. */
    change: (changes: Partial<MyTasksAddress>) => change({ search: search.take(), ...changes }),
    folds: useFoldedSections(address, change),
    limits,
    setLimits,
  };
}
