import type { ReactNode } from 'react';
import { Confidential } from '#components/presentation/Confidential.tsx';
import { usePresentationMode } from '#components/presentation/usePresentationMode.ts';
import { FormField } from '#ui/forms/FormField.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';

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
  const { hideWorkerRates } = usePresentationMode();
  return (
    <FormField {...field} required>
      {(control) => (
        <Confidential isHidden={hideWorkerRates}>
          <span className="flex gap-1.5">
            <TextInput
              {...control}
              name={field.name}
              inputMode="decimal" // a number field would take "90,10" for 9010
              className="tlm-num"
              placeholder={field.label}
              isFocused={isFocused}
              value={field.value}
              onFocus={({ target }) => target.select()}
              onChange={({ target }) => onChange(target.value)}
            />
            {children}
          </span>
        </Confidential>
      )}
    </FormField>
  );
}
