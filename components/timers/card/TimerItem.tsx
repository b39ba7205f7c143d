import { memo } from 'react';
import type { Timer } from '#core/records/timer.ts';

interface TimerItemProps {
  readonly timer: Timer;
  /** Opens the dialog with everything that can be changed. */
  readonly onEdit: (timer: Timer) => void;
}

/** A timer in the drawer. */
export const TimerItem = memo(function TimerItem(_props: TimerItemProps) {
  return null;
});
