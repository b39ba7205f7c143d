import { useState } from 'react';
import { InputLabel } from '#ui/forms/InputLabel.tsx';
import { DurationField } from '../form/DurationField.tsx';

interface InvoiceDurationProps {
  readonly id: string;
  /** Seconds; none bills the time itself. */
  readonly value: number | null;
  /** What it starts from. */
  readonly duration: number;
  readonly onChange: (seconds: number) => void;
}

/** The time to bill in place of the time on the timer. */
export function InvoiceDuration({ id, value, duration, onChange }: InvoiceDurationProps) {
  const [wasAsked, setWasAsked] = useState(false);
  const [isTyping, setIsTyping] = useState(false); // a field that is emptied to be filled anew stays
  const label = 'Invoice Duration';
  if (!value && !isTyping) {
    return (
      <div>
        <InputLabel value={label} />
        <button
          type="button"
          className="tlm-btn btn-secondary btn-lg w-full"
          onClick={() => {
            setWasAsked(true);
            setIsTyping(true);
            onChange(duration);
          }}
        >
          Set Invoice Duration
        </button>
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
      />
    </div>
  );
}
