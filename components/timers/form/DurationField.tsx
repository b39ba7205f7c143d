import type { ComponentProps, ReactNode } from 'react';
import { FieldFault } from '#ui/forms/FieldFault.tsx';
import { InputLabel } from '#ui/forms/InputLabel.tsx';
import { TimerInput } from '../TimerInput.tsx';

interface DurationFieldProps extends Omit<ComponentProps<typeof TimerInput>, 'faultId'> {
  readonly id: string;
  /** What is wrong with the time. */
  readonly fault?: string;
  /** Stands below. */
  readonly children?: ReactNode;
}

/** A duration with its label above and its fault below. */
export function DurationField({ fault, children, ...input }: DurationFieldProps) {
  const faultId = `${input.id}-fault`;
  return (
    <div>
      <InputLabel htmlFor={input.id} value={input.label} />
      <TimerInput {...input} faultId={fault && faultId} />
      <FieldFault id={faultId} text={fault} />
      {children}
    </div>
  );
}
