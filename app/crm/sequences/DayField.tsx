import { useState } from 'react';
import { TextInput } from '#ui/forms/TextInput.tsx';

interface DayFieldProps {
  /** From 0. */
  readonly offset: number;
  readonly onChange: (offset: number) => void;
}

const LAST_DAY = 99_999;

/** What cannot be read counts as the first day. */
const readOffset = (text: string) => Math.min(Math.max(Math.trunc(Number(text)) || 1, 1), LAST_DAY) - 1;

/** A day of a sequence, counted from 1. While it is typed, the text stays as it is. */
export function DayField({ offset, onChange }: DayFieldProps) {
  const [typed, setTyped] = useState<string>();
  return (
    <label className="flex items-center gap-1.5 text-12 text-ink-3">
      Day
      <TextInput
        type="number"
        min={1}
        max={LAST_DAY}
        size="sm"
        className="tlm-num min-w-0 [appearance:textfield] px-1! text-center [&::-webkit-inner-spin-button]:hidden"
        value={typed ?? offset + 1}
        onChange={({ target }) => {
          setTyped(target.value);
          onChange(readOffset(target.value));
        }}
        onBlur={() => setTyped(undefined)}
      />
    </label>
  );
}
