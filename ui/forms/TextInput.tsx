import type { ComponentProps, WheelEvent } from 'react';
import { dropHeldEnter } from '../keyboard/dropHeldEnter.ts';
import { useFieldFocus } from './useFieldFocus.ts';

interface TextInputProps extends Omit<ComponentProps<'input'>, 'size'> {
  readonly size?: 'sm' | 'md' | 'lg';
  /** Takes the focus at first or when it turns true. */
  readonly isFocused?: boolean;
}

/** A number under the focus would follow the mouse wheel, by which somebody scrolls the page. */
function ignoreWheel({ currentTarget: field }: WheelEvent<HTMLInputElement>): void {
  if (field.readOnly) return;
  field.readOnly = true; // while the browser decides what the wheel is for
  setTimeout(() => void (field.readOnly = false));
}

/** Browsers take years of six digits; and while a year is typed, it is 0020. */
const DAYS = { min: '1900-01-01', max: '9999-12-31' };

export function TextInput({
  type = 'text',
  size = 'md',
  isFocused = false,
  className = '',
  ref,
  ...others
}: TextInputProps) {
  const field = useFieldFocus(isFocused, ref);
  return (
    <input
      {...(type === 'date' && DAYS)}
      {...(type === 'number' && { onWheel: ignoreWheel })}
      onKeyDown={dropHeldEnter}
      {...others}
      ref={field}
      type={type}
      className={`tlm-form-input input-${size} ${className}`}
    />
  );
}
