import { useMemo } from 'react';
import type { ListedTask } from '#core/store/state.ts';

/** Tasks that have just been written here, which stand above their list also while that loads, and the others. */
export function useWrittenApart(tasks: readonly ListedTask[]) {
  return useMemo(() => {
    const isWritten = ({ _optimistic }: ListedTask) => Boolean(_optimistic);
    return { written: tasks.filter(isWritten), others: tasks.filter((task) => !isWritten(task)) };
  }, [tasks]);
}
