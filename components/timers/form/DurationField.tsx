import type { ComponentProps, ReactNode } from 'react';
import { FormField } from '#ui/forms/FormField.tsx';
import { TimerInput } from '../TimerInput.tsx';

interface DurationFieldProps extends ComponentProps<typeof TimerInput> {
  readonly id: string;
  /** What the server calls it. */
  readonly name: 'duration' | 'invoice_duration';
  /** Stands below. */
  readonly children?: ReactNode;
}

/** A duration with its label above and what is wrong with it below. */
export function DurationField({ name, children, ...input }: DurationFieldProps) {
  return (
    <div>
      <FormField name={name} id={input.id} label={input.label} value={input.value}>
        {(control) => <TimerInput {...input} {...control} />}
      </FormField>
      {children}
    </div>
  );
}
