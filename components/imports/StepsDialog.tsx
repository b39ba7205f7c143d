import type { ComponentProps } from 'react';
import { FormAction } from '#ui/dialogs/FormAction.tsx';
import { WizardDialog } from './WizardDialog.tsx';
import { WizardSteps } from './WizardSteps.tsx';

interface StepsDialogProps extends Omit<ComponentProps<typeof WizardDialog>, 'step' | 'actions'> {
  readonly steps: readonly string[];
  /** Index of the present one. After the last there is no way back. */
  readonly current: number;
  readonly onStep: (step: number) => void;
}

/** An import whose steps are known from the beginning. */
export function StepsDialog({ steps, current, onStep, children, ...dialog }: StepsDialogProps) {
  const hasBack = current > 0 && current < steps.length - 1;
  return (
    <WizardDialog
      {...dialog}
      step={`Step ${current + 1} of ${steps.length}: ${steps[current]}`}
      actions={
        hasBack && (
          <FormAction className="btn-secondary" work={async () => onStep(current - 1)}>
            Back
          </FormAction>
        )
      }
    >
      <WizardSteps steps={steps} current={current} />
      {children}
    </WizardDialog>
  );
}
