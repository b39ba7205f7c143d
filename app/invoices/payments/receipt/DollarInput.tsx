import type { ComponentProps } from 'react';
import { NumberInput } from '#components/presentation/NumberInput.tsx';

interface DollarInputProps extends Omit<ComponentProps<typeof NumberInput>, 'kind' | 'size'> {
  /** It stands there before anything is typed. */
  readonly hasDollar?: boolean;
}

/** What a client pays, as it is typed after a dollar. Whoever deletes the dollar empties the field. */
export function DollarInput({ value, onChange, hasDollar = true, ...others }: DollarInputProps) {
  const change = (text: string) => onChange(text.startsWith('$') ? text.slice(1) : text === value ? '' : text);
  return (
    <NumberInput
      {...others}
      size="sm"
      kind="clientRate"
      value={value || hasDollar ? `$${value}` : ''}
      onFocus={({ target }) => target.select()}
      onChange={change}
    />
  );
}
