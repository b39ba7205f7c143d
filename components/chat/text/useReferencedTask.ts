import { useEffect, useSyncExternalStore } from 'react';
import { memoizeByList } from '#core/store/memoizeByList.ts';
import type { ListedTask } from '#core/store/state.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useChat } from '../chatContext.ts';
import type { ReferencedTask } from './referencedTasks.ts';

const byId = memoizeByList((tasks: readonly ListedTask[]) => new Map(tasks.map((task) => [String(task.id), task])));

/** A task that a message names, as it is called now; none while that is not known. */
export function useReferencedTask(id: string): ReferencedTask | undefined {
  const { found, ask } = useChat().memory.referencedTasks;
  const held = useSelect('tasks', (tasks) => byId(tasks).get(id));
  const asked = useSyncExternalStore(found.subscribe, () => found.now().get(id));
  const isMissing = !held;
  useEffect(() => {
    if (isMissing) ask(id);
  }, [isMissing, ask, id]);
  return held ?? asked ?? undefined;
}
