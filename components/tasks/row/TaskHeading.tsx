import { FileQuestionMark } from 'lucide-react';
import { listedTitle } from '#core/lib/listedTitle.ts';
import type { Task } from '#core/records/task.ts';
import { useAppContext } from '#core/store/useAppContext.ts';

interface TaskHeadingProps {
  readonly task: Pick<Task, 'id' | 'title' | 'deleted_at'>;
  /** In place of the whole title, which stands in the tooltip then. */
  readonly text?: string;
  readonly className: string;
}

/** The title of a task in a list, which opens it. The arrow keys lead from one to the next (`stepToTitle`). */
export function TaskHeading({ task: { id, title, deleted_at }, text = title, className }: TaskHeadingProps) {
  const { openView } = useAppContext();
  const heading = {
    'data-task-title': '',
    title,
    className: `rounded-chip text-left font-semibold text-ink ${className}`,
    children: listedTitle(text) || <FileQuestionMark className="tlm-i" aria-label="Untitled task" />,
  };
  if (deleted_at) return <span tabIndex={-1} {...heading} />;
  return <button type="button" {...heading} onClick={() => openView('task', id, 'standalone')} />;
}
