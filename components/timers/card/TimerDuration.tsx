import { Check } from 'lucide-react';
import { useState, type KeyboardEvent, type SyntheticEvent } from 'react';
import { timeToString } from '#core/lib/durations.ts';
import type { Timer } from '#core/records/timer.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { takeFocus } from '#ui/overlay/takeFocus.ts';
import { secondsOn } from '../secondsOn.ts';
import { TimerInput } from '../TimerInput.tsx';
import { useClock } from '../useClock.ts';
import { useTimerActions } from '../useTimerActions.ts';

const CLOCK = 'tlm-num text-20 font-semibold tracking-[-0.01em]';

const focusFirstField = (form: HTMLFormElement | null) => form?.querySelector('input')?.focus({ preventScroll: true });

/** The time on a timer. It ticks while the timer runs; afterwards it can be corrected. */
export function TimerDuration({ timer }: { readonly timer: Timer }) {
  const isRunning = timer.status === 'running';
  const seconds = secondsOn(timer, useClock(isRunning));
  const { save } = useTimerActions();
  const [typed, setTyped] = useState<number>();
  const [isSaving, setIsSaving] = useState(false);
  const [hasEdited, setHasEdited] = useState(false);

  const close = () => {
    setTyped(undefined);
    setHasEdited(true);
  };
  const submit = async (event: SyntheticEvent) => {
    event.preventDefault();
    if (isSaving) return;
    if (!typed || typed === seconds) return close();
    setIsSaving(true);
    const saved = await save(timer, { duration: typed }, "Couldn't save the duration.");
    setIsSaving(false);
    if (saved) close();
  };
  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key !== 'Escape') return;
    event.preventDefault();
    event.stopPropagation(); // the drawer stays
    close();
  };

  if (isRunning && typed !== undefined) setTyped(undefined); // it would undo the time that is added now
  if (isRunning) return <span className={CLOCK}>{timeToString(seconds, true)}</span>;
  if (typed === undefined) {
    return (
      <button
        ref={hasEdited ? takeFocus : undefined}
        type="button"
        className={`${CLOCK} tlm-target rounded-chip hover:text-primary-ink`}
        aria-label={rowLabel(`Duration ${timeToString(seconds, true)}`, timer.task_title)}
        onClick={() => setTyped(seconds)}
        onBlur={() => setHasEdited(false)}
        onKeyDown={(event) => event.repeat && event.preventDefault()} // the Enter that ended the editing
      >
        {timeToString(seconds, true)}
      </button>
    );
  }
  return (
    <div role="presentation" onKeyDown={onKeyDown}>
      <form ref={focusFirstField} className="flex items-center gap-1" onSubmit={submit}>
        <TimerInput label="Duration" className="input-sm px-2" value={typed} onChange={setTyped} />
        <button
          type="submit"
          className="tlm-btn btn-ghost btn-icon"
          aria-label="Save duration"
          aria-busy={isSaving}
          aria-disabled={isSaving}
        >
          {isSaving ? <Spinner /> : <Check className="tlm-i" />}
        </button>
      </form>
    </div>
  );
}
