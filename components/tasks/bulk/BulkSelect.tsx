import type { CSSProperties } from 'react';
import { SelectInput } from '#ui/forms/SelectInput.tsx';

export interface BulkOption {
  readonly value: string;
  readonly label: string;
  readonly style?: CSSProperties;
}

interface BulkSelectProps {
  /** Says what to choose, and stands there until something is. */
  readonly placeholder: string;
  /** Shown while it is being done. */
  readonly chosen: string | undefined;
  readonly options: readonly BulkOption[];
  readonly disabled: boolean;
  readonly onChoose: (value: string, label: string) => void;
}

/** A choice that is carried out on all selected tasks at once. */
export function BulkSelect({ placeholder, chosen = '', options, disabled, onChoose }: BulkSelectProps) {
  return (
    <SelectInput
      size="sm"
      className="w-auto max-w-56 flex-none"
      aria-label={placeholder}
      value={chosen}
      disabled={disabled}
      savesAtOnce
      onChange={({ target }) => {
        const option = options.find(({ value }) => value === target.value);
        if (option) onChoose(option.value, option.label);
      }}
    >
      <option value="">{placeholder}</option>
      {options.map(({ value, label, style }) => (
        <option key={value} value={value} style={style}>
          {label}
        </option>
      ))}
    </SelectInput>
  );
}
