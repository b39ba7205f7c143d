import { X } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { FilterCheckbox } from './FilterCheckbox.tsx';
import { InputLabel } from './InputLabel.tsx';
import { TextInput } from './TextInput.tsx';

interface DateFilterInputProps {
  readonly id: string;
  readonly label: string;
  /** "YYYY-MM-DD"; empty when the field was left half filled in, none when there is no limit. */
  readonly day: string | undefined;
  /** Hears of whole days only; of an empty text when the field was left half filled in. */
  readonly onEnter: (day: string) => void;
  /** Without it there is always a day: the last whole one comes back when the field is cleared or left half filled in. */
  readonly onClear?: () => void;
  /** What stands around the field says it already. */
  readonly isLabelHidden?: boolean;
  /** It stands out while there is a day. */
  readonly isFilter?: boolean;
  /** Whether the day counts, to be said in a box above it: in place of the button that clears the field. */
  readonly use?: { readonly isOn: boolean; readonly onChange: (isOn: boolean) => void };
}

/** A day that limits a report, or none. */
export function DateFilterInput({
  id,
  label,
  day,
  onEnter,
  onClear,
  isLabelHidden = false,
  isFilter = false,
  use,
}: DateFilterInputProps) {
  const field = useRef<HTMLInputElement>(null);
  /** What the field holds while a day is being typed: nothing, or a year such as 0020. */
  const [unfinished, setUnfinished] = useState<string>();
  const shown = unfinished ?? day ?? '';
  useEffect(() => {
    if (day === undefined) field.current!.value = ''; // takes away half a day as well, which is no value to React
  }, [day]);

  const read = ({ value, validity }: HTMLInputElement) => {
    if (!validity.valid) return setUnfinished(value);
    setUnfinished(undefined);
    if (value) onEnter(value);
    else onClear?.();
  };
  const leave = ({ value, validity }: HTMLInputElement) => {
    setUnfinished(undefined);
    if (!onClear) return;
    if (!validity.valid) onEnter('');
    else if (!value) onClear();
  };

  return (
    <div className="relative min-w-38 flex-1 sm:w-42 sm:flex-none">
      {use ? (
        <div className="mb-1 flex h-5 items-center">
          <FilterCheckbox id={`use_${id}`} label={`Use ${label}`} isChecked={use.isOn} onChange={use.onChange} />
        </div>
      ) : (
        !isLabelHidden && <InputLabel htmlFor={id} value={label} className="mb-1 text-12 text-ink-2" />
      )}
      <TextInput
        ref={field}
        id={id}
        type="date"
        size="sm"
        className={isFilter && day ? 'is-filtering' : ''}
        value={shown}
        aria-label={use || isLabelHidden ? label : undefined}
        disabled={use && !use.isOn}
        aria-invalid={day === ''}
        onChange={(event) => read(event.target)}
        onBlur={(event) => leave(event.target)}
      />
      {shown && !use && onClear && (
        <button
          type="button"
          className="tlm-btn btn-ghost btn-icon btn-sm absolute right-8 bottom-4 translate-y-1/2 pointer-coarse:bottom-5"
          aria-label="Clear date"
          onClick={() => {
            field.current?.focus(); // the button goes
            onClear();
          }}
        >
          <X className="tlm-i tlm-i-14" />
        </button>
      )}
    </div>
  );
}
