import type { ComponentProps, ReactNode } from 'react';
import type { MoneyKind } from '#core/records/amount.ts';
import { FormField } from '#ui/forms/FormField.tsx';
import { NumberInput } from './NumberInput.tsx';

interface AmountFieldProps extends Pick<ComponentProps<typeof FormField>, 'hint' | 'className'> {
  readonly name: string;
  readonly label: string;
  readonly kind: MoneyKind;
  /** As it was typed. */
  readonly value: string;
  readonly onChange: (typed: string) => void;
  readonly isFocused?: boolean;
  /** Yes unless told. */
  readonly required?: boolean;
  /** Stands at the right of the field. */
  readonly children?: ReactNode;
}

/** Dollars that somebody is paid or pays, in a dialog. */
export function AmountField({ kind, onChange, isFocused, required = true, children, ...field }: AmountFieldProps) {
  return (
    <FormField {...field} required={required}>
      {(control) => (
        <NumberInput
          {...control}
          name={field.name}
          kind={kind}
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
