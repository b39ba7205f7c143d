import { useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { InputLabel } from '#ui/forms/InputLabel.tsx';
import { DurationField } from '../form/DurationField.tsx';
import { asOfNow, type FetchedTimer, secondsAdded } from './fetchedTimer.ts';

interface InvoiceDurationProps {
  readonly id: string;
  /** Seconds; none bills the time itself. */
  readonly value: number | null;
  /** What it starts from, with the time that came on top since the form was filled. */
  readonly duration: number;
  readonly fetched: FetchedTimer;
  readonly onChange: (seconds: number) => void;
}

/** The time to bill in place of the time on the timer. */
export function InvoiceDuration({ id, value, duration, fetched, onChange }: InvoiceDurationProps) {
  const [wasAsked, setWasAsked] = useState(false);
  const [isTyping, setIsTyping] = useState(false); // a field that is emptied to be filled anew stays
  const current = useSelect('timers', (timers) => timers.find((timer) => sameId(timer.id, fetched.timer.id)));
  const timer = asOfNow(fetched, current);
  const isRunning = timer.status === 'running';
  const label = 'Invoice Duration';
  // What the timer still counts would not be billed.
  const hint = isRunning && (
    <p id={`${id}-hint`} className="tlm-hint">
      Stop the timer first.
    </p>
  );
  if (!value && !isTyping) {
    return (
      <div>
        <InputLabel value={label} />
        <button
          type="button"
          className="tlm-btn btn-secondary btn-lg w-full"
          disabled={isRunning}
          aria-describedby={isRunning ? `${id}-hint` : undefined}
          onClick={() => {
            setWasAsked(true);
            setIsTyping(true);
            onChange(duration + secondsAdded(fetched, timer));
          }}
        >
          Set Invoice Duration
        </button>
        {hint}
      </div>
    );
  }
  return (
    <div
      onFocus={() => setIsTyping(true)}
      onBlur={({ currentTarget, relatedTarget }) => setIsTyping(currentTarget.contains(relatedTarget))}
    >
      <DurationField
        id={id}
        name="invoice_duration"
        label={label}
        isFocused={wasAsked}
        value={value ?? 0}
        onChange={onChange}
      >
        {hint}
      </DurationField>
    </div>
  );
}
