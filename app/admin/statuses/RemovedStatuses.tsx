import type { StatusRow } from '#core/records/task.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { cornerBar } from '#ui/overlay/cornerBars.ts';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';

interface RemovedStatusesProps {
  readonly statuses: readonly StatusRow[];
  readonly onUndo: (status: StatusRow) => void;
}

/**
 * What goes when the workflow is saved. It stays in view until then, longer than a message would: the server keeps a status
 * that tasks still have, and then it has to be put back.
 */
export function RemovedStatuses({ statuses, onUndo }: RemovedStatusesProps) {
  return (
    <div role="status" className="sticky bottom-[calc(var(--app-bottom-offset,0px)+12px)] z-1 mt-3">
      {statuses.length > 0 && (
        <div
          ref={cornerBar}
          className="flex flex-wrap items-center gap-x-4 gap-y-1 rounded-control bg-raised py-1.5 pr-1.5 pl-3 shadow-pop"
        >
          <span className="text-ink-3">Removed when you save:</span>
          {statuses.map((status) => (
            <span key={status.value} className="flex min-w-0 items-center gap-1">
              <span className="truncate font-medium">{status.title}</span>
              <button
                ref={passFocusOn}
                type="button"
                className="tlm-btn btn-ghost btn-sm text-primary-ink"
                aria-label={rowLabel('Undo', status.title)}
                onClick={() => onUndo(status)}
              >
                Undo
              </button>
            </span>
          ))}
        </div>
      )}
    </div>
  );
}
