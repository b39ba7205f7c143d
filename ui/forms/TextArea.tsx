import type { ComponentProps } from 'react';
import { useFieldFocus } from './useFieldFocus.ts';

interface TextAreaProps extends ComponentProps<'textarea'> {
  /** Takes the focus at first or when it turns true. */
  readonly isFocused?: boolean;
}

export function TextArea({ isFocused = false, className = '', ref, ...others }: TextAreaProps) {
  const field = useFieldFocus(isFocused, ref);
  return <textarea {...others} ref={field} className={`tlm-form-input ${className}`} />;
}
