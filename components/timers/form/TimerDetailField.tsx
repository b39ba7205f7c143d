import type { ChangeEvent } from 'react';
import { FieldFault } from '#ui/forms/FieldFault.tsx';
import { InputLabel } from '#ui/forms/InputLabel.tsx';
import { TextArea } from '#ui/forms/TextArea.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';

interface TimerDetailFieldProps {
  readonly id: string;
  /** Is the placeholder, too, where there is no other. */
  readonly label: string;
  readonly placeholder?: string;
  readonly className?: string;
  /** Of a text with several lines. */
  readonly rows?: number;
  readonly inputMode?: 'decimal';
  readonly value: string;
  readonly onChange: (text: string) => void;
  /** What is wrong with the text. */
  readonly fault: string | undefined;
}

/** A text field with its label above and its fault below. */
export function TimerDetailField({
  id,
  label,
  placeholder = label,
  className,
  rows,
  inputMode,
  value,
  onChange,
  fault,
}: TimerDetailFieldProps) {
  const field = {
    id,
    placeholder,
    value,
    'aria-invalid': fault !== undefined,
    'aria-describedby': fault && `${id}-fault`,
    onChange: (event: ChangeEvent<HTMLInputElement | HTMLTextAreaElement>) => onChange(event.target.value),
  };
  return (
    <div className={className}>
      <InputLabel htmlFor={id} value={label} />
      {rows ? (
        <TextArea {...field} rows={rows} />
      ) : (
        <TextInput {...field} inputMode={inputMode} className={inputMode && 'tlm-num'} />
      )}
      <FieldFault id={`${id}-fault`} text={fault} />
    </div>
  );
}
