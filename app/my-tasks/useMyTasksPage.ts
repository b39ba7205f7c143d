import { useState } from 'react';
import { useFoldedSections } from '#components/tasks/browse/useFoldedSections.ts';
import { useTaskListAddress } from '#components/tasks/browse/useTaskListAddress.ts';
import { useShownNewTasks } from '#components/tasks/create/leftOutTasks.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { fitsFilters } from '#core/tasks/fitsFilters.ts';
import { isReadyToWork, NO_LIMITS } from './all/taskLimits.ts';
import { MY_TASKS_KEYS } from './myTasksAddress.ts';

export type MyTasksPageState = ReturnType<typeof useMyTasksPage>;

/** How the person looks at their tasks: what the address says, and what lasts as long as the page. */
export function useMyTasksPage() {
  const { address, search, change } = useTaskListAddress(MY_TASKS_KEYS);
  const [limits, setLimits] = useState(NO_LIMITS);
  const me = useSelect('userData', (userData) => userData?.companyUser.id ?? 0);
  const statuses = useSelect('statusLists', (rows) => rows);
  const { view, search: words, status, project_ids: projectIds, client_status: clientStatus } = address;
  useShownNewTasks((task, around) => {
    const ofAll = view === 'all' && { search: words, status };
    const isHeldUp = limits.isReadyToWork && !isReadyToWork(task, {}, statuses); // nobody blocks a new one
    return (
      !(view === 'all' && (limits.needsDirection || isHeldUp)) &&
      fitsFilters(task, around, { ...ofAll, projectIds, clientStatus, people: [me] })
    );
  });
  return {
    address,
    search,
    change,
    folds: useFoldedSections(address, change),
    limits,
    setLimits,
  };
}
