import { Play, Square } from 'lucide-react';
import { Spinner } from '../forms/Spinner.tsx';
import { useTaskTimer, type TimedTask } from './useTaskTimer.ts';

/** Starts and stops the person's own timer on a task. */
export function TaskTimerButton({ task }: { readonly task: TimedTask }) {
  const { isRunning, isBusy, play, stop } = useTaskTimer(task);
  return (
    // One button throughout: it keeps the focus.
    <button
      type="button"
      className={`tlm-round ${isRunning && !isBusy ? 'is-stop' : ''}`}
      aria-label={isRunning ? 'Stop timer' : 'Start timer'}
      aria-busy={isBusy}
      aria-disabled={isBusy}
      // The second click of a double click must not stop what the first has started.
      onClick={({ detail: clicks }) => !isBusy && clicks < 2 && void (isRunning ? stop() : play())}
    >
      {isBusy ? (
        <Spinner />
      ) : isRunning ? (
        <Square className="tlm-i tlm-i-solid" />
      ) : (
        <Play className="tlm-i tlm-i-solid" />
      )}
    </button>
  );
}
