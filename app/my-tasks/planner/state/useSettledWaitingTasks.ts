import { useEffect, useRef } from 'react';
import type { Task } from '#core/records/task.ts';
import type { ListedTask } from '#core/store/state.ts';
import { useEditedTasks } from '#core/tasks/useEditedTask.ts';
import { useDebouncedCallback } from '#ui/hooks/useDebouncedCallback.ts';
import { useWaitingTasks } from '../../useWaitingTasks.ts';

/** Milliseconds without a change to the person's tasks. */
const SETTLED = 2000;

/** The tasks on which somebody waits for the person. Asked for again once changes to `tasks`, as loaded, have settled. */
export function useSettledWaitingTasks(isShown: boolean, tasks: readonly Task[] | undefined): readonly ListedTask[] {
  const waiting = useWaitingTasks(isShown, true);
  const ask = useDebouncedCallback(() => void waiting.reload(), SETTLED);
  const isAsked = waiting.data !== undefined;
  const known = useRef(tasks);
  useEffect(() => {
    if (isAsked && known.current && tasks && known.current !== tasks) ask();
    known.current = tasks;
  }, [isAsked, ask, tasks]);
  return useEditedTasks(waiting.tasks);
}
