import { useCallback, useContext } from 'react';
import type { Task } from '#core/records/task.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { useTypedConflict } from '#ui/conflict/useTypedConflict.ts';
import { saveTask } from './saveTask.ts';
import type { GuardedField } from './sendUnlessOverrun.ts';
import { toTaskData } from './taskData.ts';
import { placeOfText } from './typedTexts.ts';

/** What colleagues have made of the texts that the person is writing on a task. `saved` is the task as the server knows it. */
export function useTaskConflicts(id: Task['id'], saved: Task | undefined) {
  const stored = saved && toTaskData(saved);
  const all = [
    useTextConflict(id, 'title', stored?.title),
    useTextConflict(id, 'note', stored?.note),
    useTextConflict(id, 'detail', stored?.detail),
  ];
  return all.filter((conflict) => conflict !== undefined);
}

function useTextConflict(id: Task['id'], field: GuardedField, theirs: string | undefined) {
  const store = useContext(StoreContext)!;
  const save = useCallback(() => void saveTask(store, id, [field]), [store, id, field]);
  return useTypedConflict(placeOfText(id, field), theirs, {
    isOneLine: field === 'title',
    ...(field !== 'detail' && { save }), // a description waits for its writer
  });
}
