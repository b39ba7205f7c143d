import { useContext, useMemo, useSyncExternalStore } from 'react';
import type { Task, TaskFile } from '#core/records/task.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import type { OpenTask } from './openTask.ts';
import { ownFiles } from './ownFiles.ts';
import { saveTask } from './saveTask.ts';

const NONE: readonly TaskFile[] = [];

/** The files of a task. What is added or removed is saved at once; uploads go on when the task is closed. */
export function useShownFiles(id: Task['id'], task: Task | undefined): Pick<OpenTask, 'files' | 'setFiles'> {
  const store = useContext(StoreContext)!;
  const own = useSyncExternalStore(ownFiles.subscribe, () => ownFiles.of(id));
  const saved = task?.files ?? NONE;
  return {
    files: useMemo(() => ownFiles.over(saved, own), [saved, own]),
    setFiles(edit) {
      ownFiles.change(id, saved, edit);
      void saveTask(store, id, ['files']);
    },
  };
}
