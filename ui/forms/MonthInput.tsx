import { type ComponentProps, useState } from 'react';
import { TextInput } from './TextInput.tsx';

interface MonthInputProps extends Omit<ComponentProps<typeof TextInput>, 'type' | 'min' | 'onChange'> {
  /** "YYYY-MM" */
  readonly value: string;
  readonly max: string;
  /** Hears of whole months only; of an empty text when the field was cleared. */
  readonly onEnter: (month: string) => void;
}

/** While a year is typed, it is 0020. */
const MIN = '1900-01';

/** A month, not later than `max`. */
export function MonthInput({ value, max, onEnter, ...input }: MonthInputProps) {
  /** What the field holds while a month is being typed: nothing, or a year that nobody means. */
  const [unfinished, setUnfinished] = useState<string>();
  return (
    <TextInput
      {...input}
      type="month"
      min={MIN}
      max={max}
      value={unfinished ?? value}
      onChange={({ target }) => {
        // Where the browser has no such field, it is a text.
        const isWhole = /^\d{4}-(0[1-9]|1[0-2])$/.test(target.value) && target.value >= MIN && target.value <= max;
        const isCleared = target.value === '' && !target.validity.badInput;
        setUnfinished(isWhole || isCleared ? undefined : target.value);
        if (isWhole || isCleared) onEnter(target.value);
      }}
      onBlur={() => setUnfinished(undefined)}
    />
  );
}
