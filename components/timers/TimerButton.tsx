import { Play, Square } from 'lucide-react';
import { useState } from 'react';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';

interface TimerButtonProps {
  readonly isRunning: boolean;
  /** What a press does while the timer doesn't run. */
  readonly startLabel: 'Start timer' | 'Resume timer';
  /** What it times. */
  readonly subject: string | null | undefined;
  /** Starts or stops it. The button is busy until this has ended. */
  readonly press: () => Promise<unknown>;
  /** For places where other things matter more. */
  readonly isQuiet?: boolean;
  /** A small button among others in a line, which says what it does. */
  readonly isInLine?: boolean;
}

/** Milliseconds: most answers are there by then, those of two requests as well, and a spinner would only hold up what they change. */
const SOON = 300;

/** The round button that starts and stops a timer. */
export function TimerButton({
  isRunning,
  startLabel,
  subject,
  press,
  isQuiet = false,
  isInLine = false,
}: TimerButtonProps) {
  const [wait, setWait] = useState<'short' | 'long'>();
  const isBusy = wait !== undefined;
  const isStop = isRunning && wait !== 'long';
  const round = `tlm-round ${isStop ? 'is-stop' : isQuiet ? 'inset-ring inset-ring-fill-strong' : ''}`;
  const inLine = isStop ? 'tlm-round is-stop mx-1.5 size-6' : 'tlm-btn btn-ghost btn-sm text-ink-2';
  const Icon = isRunning ? Square : Play;
  return (
    // One button throughout: it keeps the focus.
    <button
      type="button"
      className={isInLine ? inLine : round}
      aria-label={rowLabel(isRunning ? 'Stop timer' : startLabel, subject)}
      aria-busy={isBusy}
      aria-disabled={isBusy}
      onClick={async ({ detail: clicks }) => {
        if (isBusy || clicks > 1) return; // a double click must not stop what it has just started
        setWait('short');
        const timer = setTimeout(() => setWait('long'), SOON);
        try {
          await press();
        } finally {
          clearTimeout(timer);
          setWait(undefined);
        }
      }}
    >
      {wait === 'long' ? (
        <Spinner />
      ) : (
        <Icon
          className={`tlm-i ${isInLine && !isRunning ? '' : 'tlm-i-solid'} ${isQuiet || isInLine ? 'tlm-i-14' : ''}`}
        />
      )}
      {isInLine && !isStop && <span className="max-sm:hidden">Start</span>}
    </button>
  );
}
