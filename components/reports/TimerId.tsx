import type { Timer } from '#core/records/timer.ts';
import { timerName } from './timerName.ts';

interface TimerIdProps {
  readonly timer: Timer;
  readonly onOpen: () => void;
}

/** The number of a timer, which opens it. What is no time has a number that nobody needs. */
export function TimerId({ timer, onOpen }: TimerIdProps) {
  return (
    <button type="button" className="tlm-badge tlm-target" aria-label={`Edit ${timerName(timer)}`} onClick={onOpen}>
      {timer.is_item ? 'Item' : timer.id}
    </button>
  );
}
