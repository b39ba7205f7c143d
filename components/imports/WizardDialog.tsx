import { type ComponentProps, useLayoutEffect, useRef } from 'react';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { FULL_ON_PHONES } from '#ui/dialogs/fullOnPhones.ts';
import { useFormDialog } from '#ui/dialogs/useFormDialog.ts';

interface WizardDialogProps extends Omit<ComponentProps<typeof FormDialog>, 'bodyClassName' | 'goesOn'> {
  /** Names the present step for who doesn't see it. None where there is only one. */
  readonly step?: string;
  /** What was typed is being sent: it is lost only if that fails. */
  readonly isImporting: boolean;
  /** Of the dialog, except on phones. */
  readonly className: string;
}

const WHILE_IMPORTING = {
  title: 'Close while the import runs?',
  message: "You'll be told how it ends. If it fails, your corrections are lost.",
  confirmLabel: 'Close',
  cancelLabel: 'Wait here',
};

/** The frame of a dialog that imports something, mostly step by step. It can be closed while the server is at work. */
export function WizardDialog({ step, isImporting, lossWords, className, children, ...dialog }: WizardDialogProps) {
  return (
    <FormDialog
      {...dialog}
      goesOn
      lossWords={isImporting ? WHILE_IMPORTING : lossWords}
      className={`${FULL_ON_PHONES} ${className}`}
      // In a low window the dialog scrolls as a whole, which would draw all rows of a long table: it keeps a box here.
      bodyClassName="tlm-scrollbar relative flex min-h-0 flex-1 flex-col gap-3.5 overflow-y-auto px-6 pt-4 pb-5 max-md:px-4 max-md:py-3 low:max-h-dvh *:flex-none"
    >
      {step !== undefined && <StepStart step={step} />}
      {children}
    </FormDialog>
  );
}

/** Takes the focus when another step begins, which is read out, and where Tab goes on. */
function StepStart({ step }: { readonly step: string }) {
  const isBusy = useFormDialog().running !== undefined;
  const start = useRef<HTMLSpanElement>(null);
  const shown = useRef(step);
  useLayoutEffect(() => {
    if (isBusy || shown.current === step) return; // nothing here takes the focus before the work is done
    shown.current = step;
    start.current!.focus();
  }, [isBusy, step]);
  return (
    <span ref={start} tabIndex={-1} className="sr-only">
      {step}
    </span>
  );
}
