import type { ComponentProps } from 'react';
import { PAYMENT_METHODS } from '#core/lib/payments.ts';
import type { PaymentMethod } from '#core/records/invoice.ts';
import { SelectInput } from '#ui/forms/SelectInput.tsx';

interface MethodInputProps extends Omit<ComponentProps<typeof SelectInput>, 'value' | 'onChange' | 'children'> {
  readonly value: PaymentMethod;
  readonly onChange: (method: PaymentMethod) => void;
}

const OPTIONS = PAYMENT_METHODS.flatMap((method) => Object.entries(method));

/** How somebody was paid. */
export function MethodInput({ onChange, ...select }: MethodInputProps) {
  return (
    <SelectInput {...select} onChange={({ target }) => onChange(target.value as PaymentMethod)}>
      {OPTIONS.map(([method, label]) => (
        <option key={method} value={method}>
          {label}
        </option>
      ))}
    </SelectInput>
  );
}
