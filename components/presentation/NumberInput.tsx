import type { ComponentProps, ReactNode } from 'react';
import type { MoneyKind } from '#core/records/amount.ts';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { Confidential } from './Confidential.tsx';
import { usePresentationMode } from './usePresentationMode.ts';

interface NumberInputProps extends Omit<ComponentProps<typeof TextInput>, 'type' | 'inputMode' | 'onChange'> {
  /** Whose money it tells of, if any: the screen may hide that. */
  readonly kind?: MoneyKind | undefined;
  /** As it was typed. */
  readonly value: string;
  readonly onChange: (typed: string) => void;
  /** Stands at the right of the field, and is hidden with it. */
  readonly children?: ReactNode;
}

/** A number that is typed; `readAmount` reads it. */
export function NumberInput({ kind, onChange, className = '', children, ...input }: NumberInputProps) {
  const { hides } = usePresentationMode();
  const field = (
    <TextInput
      autoComplete="off"
      {...input}
      inputMode="decimal" // a number field would take "90,10" for 9010
      className={`tlm-num ${className}`}
      onChange={({ target }) => onChange(target.value)}
    />
  );
  return (
    <Confidential isHidden={kind !== undefined && hides(kind)}>
      {children ? (
        <span className="flex gap-1.5">
          {field}
          {children}
        </span>
      ) : (
        field
      )}
    </Confidential>
  );
}
