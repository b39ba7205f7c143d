import { useEffect, useSyncExternalStore } from 'react';
import { findById } from '#core/store/findById.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useChat } from '../chatContext.ts';
import type { ReferencedTask } from './referencedTasks.ts';

/** A task that a message names, as it is called now; none while that is not known. */
export function useReferencedTask(id: string): ReferencedTask | undefined {
  const { found, ask } = useChat().memory.referencedTasks;
  const held = useSelect('tasks', (tasks) => findById(tasks, id));
  const asked = useSyncExternalStore(found.subscribe, () => found.now().get(id));
  const isMissing = !held;
  useEffect(() => {
    if (isMissing) ask(id);
  }, [isMissing, ask, id]);
  return held ?? asked ?? undefined;
}
