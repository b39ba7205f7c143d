import type { ReactNode } from 'react';
import { NumberInput } from '#components/presentation/NumberInput.tsx';
import { FormField } from '#ui/forms/FormField.tsx';

interface AmountFieldProps {
  readonly name: string;
  readonly label: string;
  /** As it was typed. */
  readonly value: string;
  readonly onChange: (typed: string) => void;
  readonly isFocused?: boolean;
  /** Stands at the right of the field. */
  readonly children?: ReactNode;
}

/** Dollars that somebody is paid, in a dialog. */
export function AmountField({ onChange, isFocused, children, ...field }: AmountFieldProps) {
  return (
    <FormField {...field} required>
      {(control) => (
        <NumberInput
          {...control}
          name={field.name}
          kind="workerRate"
          placeholder={field.label}
          isFocused={isFocused}
          value={field.value}
          onFocus={({ target }) => target.select()}
          onChange={onChange}
        >
          {children}
        </NumberInput>
      )}
    </FormField>
  );
}
