import { CircleAlert } from 'lucide-react';
import type { EarlierTimers } from '#core/services/timerLists.ts';

interface EarlierNoticeProps {
  /** What they wait to be. */
  readonly state: 'unpaid' | 'uninvoiced';
  readonly isCountStrong?: boolean;
  readonly earlier: EarlierTimers | null | undefined;
}

/** Tells of time from before the period that still waits. */
export function EarlierNotice({ state, isCountStrong = false, earlier }: EarlierNoticeProps) {
  if (!earlier || earlier.count <= 0) return null;
  const { count, total_hours } = earlier;
  return (
    <p className="tlm-notice is-warning">
      <CircleAlert className="tlm-i" />
      <span>
        You have {isCountStrong ? <strong className="font-semibold">{count}</strong> : count} {state}{' '}
        {count === 1 ? 'timer' : 'timers'} ({total_hours} hours) from before this period.
      </span>
    </p>
  );
}
