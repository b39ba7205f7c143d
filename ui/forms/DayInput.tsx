import { X } from 'lucide-react';
import type { ComponentProps } from 'react';
import { TextInput } from './TextInput.tsx';

interface DayInputProps extends Omit<ComponentProps<typeof TextInput>, 'type' | 'value' | 'onChange'> {
  /** YYYY-MM-DD, or an empty text. */
  readonly value: string;
  readonly onChange: (day: string) => void;
}

/** A calendar day, with a cross that empties it. */
export function DayInput({ value, onChange, ...input }: DayInputProps) {
  return (
    <span className="relative block">
      <TextInput {...input} type="date" value={value} onChange={({ target }) => onChange(target.value)} />
      {value && (
        <button
          type="button"
          aria-label={`Clear ${(input['aria-label'] ?? 'date').toLowerCase()}`}
          className="tlm-btn btn-ghost btn-icon btn-sm absolute top-2 right-8"
          onClick={() => onChange('')}
        >
          <X className="tlm-i tlm-i-14" />
        </button>
      )}
    </span>
  );
}
