import { useMemo, useState } from 'react';
import { useSelect } from '#core/store/useAppContext.ts';
import { SORT_ACTIVITY, sortTasks } from '#core/tasks/taskSorts.ts';
import { isOutOfOrder } from './isOutOfOrder.ts';
import type { TaskPages } from './useTaskPages.ts';

/** Whether the tasks may stand elsewhere in a new answer. By activity that is so after anything that happens. */
export function useIsOutdated({ tasks, answer, data, isRefreshing }: TaskPages, sort: string, status: string): boolean {
  const [known, setKnown] = useState({ answer, tasks });
  if (known.answer !== answer) setKnown({ answer, tasks });
  const statuses = useSelect('statusLists', (rows) => rows);
  const isOutdated = useMemo(() => {
    if (sort === SORT_ACTIVITY) return tasks !== known.tasks;
    const listed = tasks.filter((task) => !task.parent_task_id && !task._optimistic);
    return isOutOfOrder(listed, sortTasks(listed, sort), status, statuses);
  }, [tasks, known, sort, status, statuses]);
  return isOutdated && data !== undefined && !isRefreshing;
}
