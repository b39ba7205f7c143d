/*
 * Offers two inputs for one value and reports each change of either through the same `onChange`,
 * without checking it. It keeps no state, so the owner has to hand the new value back. While the
 * text is unfinished, such as "#21", the chooser shows a grey and the text field keeps what was
 * typed.
 */
import { type ComponentProps, useId } from 'react';
import { TextInput } from './TextInput.tsx';

interface CustomColorProps extends Pick<ComponentProps<'input'>, 'aria-invalid' | 'aria-describedby'> {
  readonly value: string;
  readonly onChange: (color: string) => void;
}

/** A colour of the person's own, from the system's chooser or as text. */
export function CustomColor({ value, onChange, ...field }: CustomColorProps) {
  // Generated, so several of these on one page keep their labels apart.
  const fieldId = useId();
  return (
    <div className="flex items-center gap-2">
      <label htmlFor={fieldId} className="text-12 text-ink-2">
        Custom:
      </label>
      <input
        type="color"
        aria-label="Color chooser"
        className="tlm-color"
        value={/^#[\da-f]{6}$/i.test(value) ? value : '#e5e7eb'} // the browser takes no other form
        onChange={(event) => onChange(event.target.value)}
      />
      <TextInput
        {...field}
        id={fieldId}
        size="sm"
        placeholder="#000000"
        className="w-0 min-w-24 flex-1"
        value={value}
        onChange={(event) => onChange(event.target.value)}
      />
    </div>
  );
}
