import type { ComponentProps, ReactNode } from 'react';
import { HelpIcon } from './HelpIcon.tsx';

interface InputLabelProps extends ComponentProps<'label'> {
  readonly value?: string;
  /** Belongs to the name, but stands back. */
  readonly note?: string | undefined;
  /** Stands before the text. */
  readonly icon?: ReactNode;
  readonly required?: boolean;
  /** Shown while the pointer or the focus is on the icon after the text. */
  readonly helpText?: string;
}

/** The name over a field; the mark and the help stand beside the label itself, so that they are no part of the name. */
export function InputLabel({
  value,
  note,
  icon,
  children,
  required = false,
  helpText,
  className = '',
  ...others
}: InputLabelProps) {
  return (
    <span className={`input-label ${className}`}>
      {icon}
      <label {...others}>
        {value || children}
        {note && <span className="font-normal text-ink-3"> {note}</span>}
      </label>
      {required && (
        <span className="required" aria-hidden="true">
          *
        </span>
      )}
      {helpText && <HelpIcon text={helpText} />}
    </span>
  );
}
