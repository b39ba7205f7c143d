import { useEffect } from 'react';
import type { Task } from '#core/records/task.ts';
import { searchTasks } from '#core/services/taskLists.ts';
import { useEditedTasks } from '#core/tasks/useEditedTask.ts';
import { useDebouncedCallback } from '#ui/hooks/useDebouncedCallback.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

const NONE: readonly Task[] = [];
/** Milliseconds without a change to the person's tasks. */
const SETTLED = 2000;
/** More than anybody has. */
const ALL = 5000;

/** The tasks on which somebody waits for the person. Asked for again once changes to `tasks` have settled. */
export function useWaitingTasks(isShown: boolean, tasks: readonly Task[]): readonly Task[] {
  const { data, reload } = useRequest(isShown ? 'waiting on me' : undefined, (signal) =>
    searchTasks(
      '',
      'waiting_on_me',
      'activity',
      'desc',
      [],
      1,
      [],
      undefined,
      undefined,
      undefined,
      undefined,
      signal,
      'mine',
      ALL,
    ),
  );
  const ask = useDebouncedCallback(() => void reload(), SETTLED);
  const isAsked = data !== undefined;
  useEffect(() => {
    if (isAsked) ask();
  }, [isAsked, ask, tasks]);
  return useEditedTasks(data?.tasks ?? NONE);
}
