import { type RefObject, useContext, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { Task } from '#core/records/task.ts';
import { StoreContext, useStoreEvent } from '#core/store/useAppContext.ts';

const NONE: ReadonlySet<Task['id']> = new Set();
const SHOWN_MS = 500;

/**
 * A list by activity follows what others do: their message or change brings its task to the top, unless the person is busy
 * in the list. Gives the tasks of the last moment.
 */
export function useRecentlyMoved(list: RefObject<HTMLElement | null>, isByActivity: boolean): ReadonlySet<Task['id']> {
  const store = useContext(StoreContext)!;
  const [moved, setMoved] = useState(NONE);

  const moveUp = (id: Task['id']) => {
    const task = store.now().tasks.find((other) => other.id === id);
    if (!isByActivity || !task || task.parent_task_id) return;
    const isBusy = list.current?.matches(':hover, :focus-within');
    if (!isBusy) store.setItemFn('tasks', (tasks) => [task, ...tasks.filter((other) => other !== task)]);
    setMoved((before) => new Set([...before, id]));
    setTimeout(() => setMoved((before) => new Set([...before].filter((other) => other !== id))), SHOWN_MS);
  };
  useStoreEvent('newMessage', ({ item_type, task_id, company_user_id }) => {
    const isOwn = sameId(company_user_id, store.now().userData?.companyUser.id);
    if (item_type === 'TASK_MESSAGE' && task_id && !isOwn) moveUp(task_id);
  });
  useStoreEvent('lastSocketTaskUpdate', ({ taskId }) => moveUp(taskId));
  return moved;
}
