/*
 * Turns the kind of a failed load into a title, a text and the ways out that suit it. Below them
 * stands what the person wrote on that task and has not sent or saved.
 */
import type { Task } from '#core/records/task.ts';
import { Unavailable } from '#ui/loading/Unavailable.tsx';
import type { TaskFailure as Kind } from '../open/useTaskRecord.ts';
import { UnsentWords } from './UnsentWords.tsx';

/**
 * Being a record over `Kind`, it won't compile when a new kind has no words here.
 */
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
  // Only `error` offers another try; `notfound` and `denied` count as out of reach and get no
  // retry.
  return (
    <Unavailable
      {...FAILURES[kind]}
      isOutOfReach={kind !== 'error'}
      onRetry={kind === 'error' ? onRetry : undefined}
      onClose={onClose}
    >
      <UnsentWords subjectId={taskId} />
    </Unavailable>
  );
}
