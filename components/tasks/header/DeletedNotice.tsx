import { TASK_DELETED, useOpenTask } from '../open/openTask.ts';

/** Says below the title of an open task that somebody else has deleted it. */
export function DeletedNotice({ className = '' }: { readonly className?: string }) {
  const { isDeleted } = useOpenTask();
  return (
    <p role="status" className={`text-danger-ink empty:hidden ${className}`}>
      {isDeleted && TASK_DELETED}
    </p>
  );
}
