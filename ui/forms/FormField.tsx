import { type ReactNode, useId } from 'react';
import { useFieldError } from './fieldErrors.ts';
import { FieldFault } from './FieldFault.tsx';
import { InputLabel } from './InputLabel.tsx';

interface Control<Value> {
  readonly id: string;
  readonly value: Value;
  readonly required: boolean;
  readonly 'aria-invalid': boolean;
  readonly 'aria-describedby': string | undefined;
}

interface FormFieldProps<Value> {
  /** What the server calls it, and what its errors are found by. */
  readonly name: string;
  readonly label: string;
  readonly value: Value;
  readonly id?: string;
  readonly required?: boolean;
  readonly helpText?: string;
  readonly className?: string;
  /** Gets what the control has in common with all others. */
  readonly children: (control: Control<Value>) => ReactNode;
}

/** A control of a form with its label above and what is wrong with it below. */
export function FormField<Value>({
  name,
  label,
  value,
  id: givenId,
  required = false,
  helpText,
  className,
  children,
}: FormFieldProps<Value>) {
  const ownId = useId();
  const id = givenId ?? ownId;
  const error = useFieldError(name, value);
  const faultId = `${id}-fault`;
  return (
    <div data-field={name} className={className}>
      <InputLabel htmlFor={id} value={label} required={required} helpText={helpText} />
      {children({
        id,
        value,
        required,
        'aria-invalid': error !== undefined,
        'aria-describedby': error && faultId,
      })}
      <FieldFault id={faultId} text={error} />
    </div>
  );
}
