import type { ChangeEvent, ComponentProps } from 'react';
import { FormField } from './FormField.tsx';
import { MaskedInput } from './MaskedInput.tsx';
import { TextArea } from './TextArea.tsx';
import { TextInput } from './TextInput.tsx';

type Input = Pick<
  ComponentProps<typeof TextInput>,
  'type' | 'inputMode' | 'isFocused' | 'autoComplete' | 'minLength' | 'maxLength'
>;

interface TextFieldProps extends Omit<ComponentProps<typeof FormField>, 'children'>, Input {
  readonly value: string;
  readonly onChange: (text: string) => void;
  /** The label, unless told. */
  readonly placeholder?: string;
  /** Of a text with several lines. */
  readonly rows?: number;
  /** For a secret that is no password of this site. */
  readonly isMasked?: boolean;
}

/** A text of a form, with its label above and what is wrong with it below. */
export function TextField({
  onChange,
  placeholder,
  rows,
  isMasked,
  type,
  inputMode,
  isFocused,
  autoComplete,
  minLength,
  maxLength,
  ...field
}: TextFieldProps) {
  return (
    <FormField {...field}>
      {(control) => {
        const text = {
          ...control,
          value: field.value,
          required: field.required,
          isFocused,
          autoComplete,
          minLength,
          maxLength,
          placeholder: placeholder ?? field.label,
          onChange: ({ target }: ChangeEvent<HTMLInputElement | HTMLTextAreaElement>) => onChange(target.value),
        };
        if (isMasked) return <MaskedInput {...text} />;
        if (rows) return <TextArea {...text} rows={rows} />;
        return (
          <TextInput {...text} type={type} inputMode={inputMode} className={inputMode === 'decimal' ? 'tlm-num' : ''} />
        );
      }}
    </FormField>
  );
}
