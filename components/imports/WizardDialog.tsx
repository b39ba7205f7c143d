import type { ComponentProps } from 'react';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';

interface WizardDialogProps extends Omit<ComponentProps<typeof FormDialog>, 'bodyClassName' | 'goesOn' | 'lossWords'> {
  /** What was typed is being sent: it is lost only if that fails. */
  readonly isImporting: boolean;
  /** Of the dialog, except on phones. */
  readonly className: string;
}

const WHILE_IMPORTING = {
  title: 'Close while the import runs?',
  message: "You'll be told how it ends. If it fails, your corrections are lost.",
  confirmLabel: 'Close',
};

/** The frame of a dialog that imports a file step by step. It can be closed while the server is at work. */
export function WizardDialog({ isImporting, className, ...dialog }: WizardDialogProps) {
  return (
    <FormDialog
      {...dialog}
      goesOn
      lossWords={isImporting ? WHILE_IMPORTING : undefined}
      className={`max-md:h-dvh max-md:max-h-none max-md:w-full max-md:max-w-none max-md:rounded-none ${className}`}
      bodyClassName="tlm-scrollbar flex min-h-0 flex-1 flex-col gap-3.5 overflow-y-auto px-6 pt-4 pb-5 max-md:px-4 max-md:py-3 *:flex-none"
    />
  );
}
