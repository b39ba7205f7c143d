import { type ReactNode, useId } from 'react';
import { FieldError } from './FieldError.tsx';
import { useFieldError } from './fieldErrors.ts';
import { InputLabel } from './InputLabel.tsx';

/** What a control has in common with all others. */
interface Control {
  readonly id: string;
  readonly 'aria-invalid': boolean;
  readonly 'aria-describedby': string | undefined;
}

interface FormFieldProps {
  /** What the server calls it, and what its errors are found by. */
  readonly name: string;
  readonly label: string;
  /** Stands after the label, in grey: "(optional)". */
  readonly note?: string | undefined;
  /** Stands before the label. */
  readonly icon?: ReactNode;
  /** The error goes when it changes. */
  readonly value: unknown;
  readonly id?: string;
  readonly required?: boolean;
  readonly helpText?: string;
  /** Stands below while nothing is wrong. */
  readonly hint?: string;
  /** What the form itself sees to be wrong while the person types. */
  readonly fault?: string | undefined;
  readonly className?: string;
  readonly children: (control: Control) => ReactNode;
}

/** A control of a form with its label above and what is wrong with it below. */
export function FormField({
  name,
  label,
  note,
  icon,
  value,
  id: givenId,
  required = false,
  helpText,
  hint,
  fault,
  className,
  children,
}: FormFieldProps) {
  const ownId = useId();
  const id = givenId ?? ownId;
  const error = useFieldError(name, value) ?? fault;
  const belowId = `${id}-below`;
  return (
    <div data-field={name} className={className}>
      <InputLabel htmlFor={id} value={label} note={note} icon={icon} required={required} helpText={helpText} />
      {children({
        id,
        'aria-invalid': error !== undefined,
        'aria-describedby': (error ?? hint) && belowId,
      })}
      {error ? (
        <FieldError id={belowId} text={error} />
      ) : (
        hint && (
          <span id={belowId} className="tlm-hint">
            {hint}
          </span>
        )
      )}
    </div>
  );
}
