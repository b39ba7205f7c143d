import { CircleAlert } from 'lucide-react';
import { counted } from '#core/lib/counted.ts';
import type { EarlierTimers } from '#core/services/timerLists.ts';

/** Tells of time from before the period that nobody has been paid for yet. */
export function EarlierNotice({ earlier }: { readonly earlier: EarlierTimers | null | undefined }) {
  if (!earlier || earlier.count <= 0) return null;
  return (
    <p className="tlm-notice is-warning">
      <CircleAlert className="tlm-i" />
      You have {counted(earlier.count, 'unpaid timer')} ({earlier.total_hours} hours) from before this period.
    </p>
  );
}
