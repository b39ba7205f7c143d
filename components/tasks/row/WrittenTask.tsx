/*
 * Stands in for the full row while a task is still being created, and offers a way on when that
 * fails. `TaskItem` shows it for as long as `writtenTasks` has the task's id. Retrying and
 * discarding both go through `writtenTasks`, with the store and the id, and the row itself keeps
 * no state.
 */
import { CircleAlert, X } from 'lucide-react';
import { useContext } from 'react';
import { getPriorityMark } from '#core/lib/priorityMark.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { useConfirmDelete } from '#ui/dialogs/useConfirmDelete.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { ProjectBadge } from '../../projects/ProjectBadge.tsx';
import { writtenTasks } from '../create/writtenTasks.ts';
import type { TaskItemProps } from './TaskItem.tsx';

type WrittenTaskProps = Pick<TaskItemProps, 'task' | 'project' | 'displayProject'>;

/** A task that the server doesn't have yet. When it could not be created, a press anywhere on the row tries again. */
export function WrittenTask({ task, project, displayProject }: WrittenTaskProps) {
  // The store itself is needed here, to be handed to `writtenTasks`. The `!` relies on a provider
  // above; the row can't be used without one.
  const store = useContext(StoreContext)!;
  const askToDelete = useConfirmDelete();
  // As long as `_error` is not set, the creation counts as under way: the row is marked busy and
  // shows a spinner, without buttons.
  const { id, title, _error: hasFailed, _errorMessage: message = '' } = task;
  const discard = () =>
    askToDelete({
      title: 'Discard this task?',
      message: `“${title}” isn't saved yet.`,
      confirmLabel: 'Discard',
      // The task is dropped here and not by the press on the cross, so turning the question down
      // leaves the row as it was.
      onConfirm: () => writtenTasks.discard(store, id),
    });
  // The retry button covers the row with its `after` layer. It has to be `static`, or the layer
  // would be as small as the button; "Discard" is raised by `relative z-1`, or the layer would
  // take its clicks.
  return (
    <div className="task-line" aria-busy={!hasFailed}>
      <div className="task-start" />
      <div className={`tlm-row ${hasFailed ? 'border-danger' : ''}`}>
        <span className="task-timer h-8 place-items-center">
          {hasFailed ? <CircleAlert className="tlm-i text-danger-ink" /> : <Spinner />}
        </span>
        <i className={getPriorityMark(task)} />
        {displayProject && project && (
          <span className="flex w-task-project flex-none max-md:hidden">
            <ProjectBadge project={project} separator=" — " className="max-w-12!" />
          </span>
        )}
        <div className="min-w-0 flex-1">
          <span data-task-title="" tabIndex={-1} title={title} className="block truncate text-14 font-semibold">
            {title}
          </span>
          {hasFailed && <p className="text-12 text-danger-ink">{message}</p>}
        </div>
        {hasFailed && (
          <>
            <button
              type="button"
              className="tlm-btn btn-secondary btn-sm static after:absolute after:inset-0"
              aria-label={rowLabel('Try again', title)}
              onClick={() => void writtenTasks.retry(store, id)}
            >
              Try again
            </button>
            <span className="relative z-1 flex">
              <IconButton Icon={X} label="Discard" subject={title} onClick={discard} />
            </span>
          </>
        )}
      </div>
    </div>
  );
}
