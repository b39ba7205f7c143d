import type { ComponentProps } from 'react';
import { useFieldFocus } from './useFieldFocus.ts';

interface TextInputProps extends Omit<ComponentProps<'input'>, 'size'> {
  readonly size?: 'sm' | 'md' | 'lg';
  /** Takes the focus at first or when it turns true. */
  readonly isFocused?: boolean;
}

export function TextInput({
  type = 'text',
  size = 'md',
  isFocused = false,
  className = '',
  ref,
  ...others
}: TextInputProps) {
  const field = useFieldFocus(isFocused, ref);
  return <input {...others} ref={field} type={type} className={`tlm-form-input input-${size} ${className}`} />;
}
