import { useState } from 'react';
import { InputLabel } from '../forms/InputLabel.tsx';
import { TextInput } from '../forms/TextInput.tsx';

interface RateInputProps {
  readonly id: string;
  readonly label: string;
  readonly placeholder?: string;
  /** As typed; empty for none. */
  readonly value: string;
  readonly onChange: (rate: string) => void;
}

/** Dollars an hour. */
export function RateInput({ id, label, placeholder = label, value, onChange }: RateInputProps) {
  const [isFaulty, setIsFaulty] = useState(false);
  return (
    <div>
      <InputLabel htmlFor={id} value={label} />
      <TextInput
        id={id}
        type="number"
        step="any"
        className="tlm-num [appearance:textfield] [&::-webkit-inner-spin-button]:hidden"
        placeholder={placeholder}
        value={value}
        aria-invalid={isFaulty}
        aria-describedby={isFaulty ? `${id}-fault` : undefined}
        // The form is not sent: half a number ("1e") has an empty value, which would take the rate away.
        onInvalid={(event) => {
          event.preventDefault();
          event.currentTarget.focus();
          setIsFaulty(true);
        }}
        onChange={(event) => {
          setIsFaulty(false);
          onChange(event.target.value);
        }}
      />
      {isFaulty && (
        <span id={`${id}-fault`} className="tlm-hint is-error">
          Enter a number.
        </span>
      )}
    </div>
  );
}
