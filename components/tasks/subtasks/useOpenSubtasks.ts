import { useEffect, useEffectEvent, useState } from 'react';
import type { Task } from '#core/records/task.ts';
import { getSubtasks } from '#core/services/tasks.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import type { OpenTask } from '../open/openTask.ts';

const NONE: readonly Task[] = [];

/** The parts of a task, the newest first. */
export function useOpenSubtasks(
  id: Task['id'],
  saved: Task | undefined,
): Pick<OpenTask, 'subTasks' | 'setSubTasks' | 'subTaskLoading'> {
  const { data, isLoading, change, reload } = useRequest(saved?.child_task_id ? id : undefined, () => getSubtasks(id));
  // One of them may have been open over this task, and is changed or gone.
  const isOnTop = useSelect('editTaskId', (editTaskId) => editTaskId === undefined || editTaskId === id);
  const refresh = useEffectEvent(() => void (data && reload()));
  useEffect(() => {
    if (isOnTop) refresh();
  }, [isOnTop]);
  const [first, setFirst] = useState(NONE); // made here, of a task that had none
  return {
    subTasks: data?.subtasks.toSorted((a, b) => b.created_at.localeCompare(a.created_at)) ?? first,
    setSubTasks(edit) {
      setFirst(edit);
      // While they load, too: the answer may lack this.
      if (saved?.child_task_id) change((now) => ({ ...now, subtasks: edit(now.subtasks) }));
    },
    subTaskLoading: isLoading && saved?.child_task_id === true && first.length === 0,
  };
}
