/*
 * Shows a notice with the number and hours of reviewed timers that are filtered out, and a button
 * that leaves it to the caller to show them.
 */
import { CircleAlert } from 'lucide-react';
import { counted } from '#core/lib/counted.ts';
import type { EarlierTimers } from '#core/services/timerLists.ts';

interface HiddenReviewedProps {
  /**
   * Null, undefined and a count of 0 all mean that there is nothing to tell, so the notice takes
   * no room.
   */
  readonly hidden: EarlierTimers | null | undefined;
  readonly onShow: () => void;
}

/** Tells of reviewed time that the filter leaves out, so that nobody forgets to bill it. */
export function HiddenReviewed({ hidden, onShow }: HiddenReviewedProps) {
  if (!hidden?.count) return null;
  return (
    <div className="tlm-notice is-warning items-center py-1 pr-1">
      <CircleAlert className="tlm-i" />
      <span className="min-w-0 flex-1">
        {counted(hidden.count, 'reviewed timer')} ({hidden.total_hours} hours) of this period{' '}
        {hidden.count === 1 ? 'waits' : 'wait'} for an invoice, too.
      </span>
      <button type="button" className="tlm-btn btn-ghost flex-none" onClick={onShow}>
        Show
      </button>
    </div>
  );
}
