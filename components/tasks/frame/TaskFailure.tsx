import type { Task } from '#core/records/task.ts';
import type { TaskFailure as Kind } from '../open/useTaskRecord.ts';
import { UnsentWords } from './UnsentWords.tsx';

const FAILURES: Readonly<Record<Kind, { readonly title: string; readonly text: string }>> = {
  notfound: {
    title: 'This task is no longer available.',
    text: 'It may have been deleted or moved. If you reached it from a link, that link is now stale.',
  },
  error: {
    title: "We couldn't load this task.",
    text: 'Something went wrong while loading it — this is usually temporary. Try again in a moment.',
  },
  denied: {
    title: "You don't have access to this task.",
    text: 'If you think you should, ask a project admin to add you to the project or assign you to the task. If you got here from a link, the sender may have shared the wrong URL.',
  },
};

interface TaskFailureProps {
  readonly taskId: Task['id'];
  readonly kind: Kind;
  readonly onRetry: () => void;
  readonly onClose: () => void;
}

/** Stands where a task would, and says why it can't be shown. */
export function TaskFailure({ taskId, kind, onRetry, onClose }: TaskFailureProps) {
  const { title, text } = FAILURES[kind];
  return (
    <div
      role="alert"
      className="flex h-full flex-col items-center justify-center gap-2 overflow-y-auto px-8 text-center"
    >
      <h3 className="text-16 font-semibold">{title}</h3>
      <p className="max-w-[480px] text-ink-2">{text}</p>
      <UnsentWords taskId={taskId} />
      <div className="mt-2 flex gap-2">
        {kind === 'error' && (
          <button type="button" className="tlm-btn btn-primary" onClick={onRetry}>
            Try again
          </button>
        )}
        <button type="button" className="tlm-btn btn-secondary" onClick={onClose}>
          Close
        </button>
      </div>
    </div>
  );
}
