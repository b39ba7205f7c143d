import { ArchiveRestore } from 'lucide-react';
import { useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { Task } from '#core/records/task.ts';
import { restoreTask } from '#core/services/tasks.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';

/** Brings a deleted task back, out of the list of those that are deleted. */
export function RestoreButton({ task: { id, title } }: { readonly task: Pick<Task, 'id' | 'title'> }) {
  const { setItemFn } = useAppContext();
  const [isRestoring, setIsRestoring] = useState(false);
  const restore = async () => {
    setIsRestoring(true);
    const answer = await restoreTask({ id });
    setIsRestoring(false);
    if (!answer.success) return toastFailure(answer, 'Failed to restore task');
    setItemFn('tasks', (tasks) => tasks.filter((task) => !sameId(task.id, id)));
    toastSuccess('Task restored successfully');
  };
  if (isRestoring) return <Spinner />;
  return <IconButton Icon={ArchiveRestore} label="Restore task" subject={title} onClick={() => void restore()} />;
}
