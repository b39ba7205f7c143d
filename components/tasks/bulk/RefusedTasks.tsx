/*
 * Shows an alert that lists refused tasks grouped by reason, with buttons to try them again or to
 * close it.
 */
import { CircleAlert, X } from 'lucide-react';
import { IconButton } from '#ui/forms/IconButton.tsx';
import type { BulkOutcome } from './useBulkRun.ts';

interface RefusedTasksProps {
  /**
   * `refused` must not be empty, or the alert would announce 0 tasks; `useBulkRun` sets an outcome
   * only when there is a group. `again` runs the same step on the refused tasks alone.
   */
  readonly outcome: BulkOutcome;
  readonly onClose: () => void;
}

/** Names the tasks that stay as they were, with the reason. */
export function RefusedTasks({ outcome: { refused, again }, onClose }: RefusedTasksProps) {
  // Counts tasks, not reasons: two reasons with 3 and 1 titles give 4.
  const count = refused.reduce((sum, { titles }) => sum + titles.length, 0);
  return (
    <div role="alert" className="tlm-notice is-danger mt-2 items-start">
      <CircleAlert className="tlm-i mt-0.5" />
      <div className="min-w-0 flex-1">
        <p className="font-semibold">
          {count === 1 ? '1 task stays as it was' : `${count.toLocaleString()} tasks stay as they were`}
        </p>
        <ul className="tlm-scrollbar max-h-40 overflow-y-auto wrap-anywhere">
          {refused.map(({ reason, titles }) => (
            <li key={reason} className="mt-1">
              {reason}
              <p className="font-medium">{titles.join(' · ')}</p>
            </li>
          ))}
        </ul>
      </div>
      <button type="button" className="tlm-btn btn-secondary btn-sm" onClick={() => void again()}>
        Try again
      </button>
      <IconButton Icon={X} label="Close" onClick={onClose} />
    </div>
  );
}
