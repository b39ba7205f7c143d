/*
 * Shows a timer's seconds as clock text and, once the timer no longer runs, lets them be corrected
 * in place. The seconds come from shownSeconds, fed by a clock that is told whether the timer
 * runs. While a correction is typed, the cell holds it as text, which readSeconds turns into a
 * number for the input and timeToString turns back.
 */
import { timeToString } from '#core/lib/durations.ts';
import type { Timer } from '#core/records/timer.ts';
import { EditableCell } from '#ui/forms/EditableCell.tsx';
import type { Refusal } from '#ui/forms/refusal.ts';
import { shownSeconds } from '../stop/shownSeconds.ts';
import { TimerInput } from '../TimerInput.tsx';
import { timerSubject } from '../timerSubject.ts';
import { useClock } from '../useClock.ts';
import { useTimerActions } from '../useTimerActions.ts';

const CLOCK = 'tlm-num text-20 font-semibold tracking-[-0.01em]';

/** The time on a timer. It ticks while the timer runs; afterwards it can be corrected. */
export function TimerDuration({ timer }: { readonly timer: Timer }) {
  const isRunning = timer.status === 'running';
  // Stays above the early return, as hooks must be called in the same order on every draw, also
  // when the timer stops.
  const seconds = shownSeconds(timer, useClock(isRunning));
  const { save } = useTimerActions();
  const text = timeToString(seconds, true);
  if (isRunning) return <span className={CLOCK}>{text}</span>;
  // "01:11:40" is read as (1 * 60 + 11) * 60 + 40 = 4300. A text that comes to 0 or to no number
  // is read as undefined.
  return (
    <EditableCell
      label="Duration"
      subject={timerSubject(timer)}
      value={seconds}
      text={text}
      read={(typed) => readSeconds(typed) || undefined}
      save={async (duration) => {
        let refusal: Refusal | undefined;
        // The refusal arrives through the callback, so it is caught here and handed to the cell as
        // the result.
        await save(timer, { duration }, (answer) => (refusal = answer));
        return refusal;
      }}
      failureText="Couldn't save the duration."
      className={`${CLOCK} tlm-target rounded-chip hover:text-primary-ink`}
    >
      {(typed, onText) => (
        <TimerInput
          label="Duration"
          className="input-sm px-2"
          value={readSeconds(typed)}
          onChange={(next) => onText(timeToString(next, true))}
        />
      )}
    </EditableCell>
  );
}

/** Of "HH:MM:SS". */
const readSeconds = (text: string) => text.split(':').reduce((sum, part) => sum * 60 + Number(part), 0);
