import { useState } from 'react';
import { useFoldedSections } from '#components/tasks/browse/useFoldedSections.ts';
import { useTaskListAddress } from '#components/tasks/browse/useTaskListAddress.ts';
import { NO_LIMITS } from './all/taskLimits.ts';
import { MY_TASKS_KEYS } from './myTasksAddress.ts';

export type MyTasksPageState = ReturnType<typeof useMyTasksPage>;

/** How the person looks at their tasks: what the address says, and what lasts as long as the page. */
export function useMyTasksPage() {
  const { address, search, change } = useTaskListAddress(MY_TASKS_KEYS);
  const [limits, setLimits] = useState(NO_LIMITS);
  return {
    address,
    search,
    change,
    folds: useFoldedSections(address, change),
    limits,
    setLimits,
  };
}
