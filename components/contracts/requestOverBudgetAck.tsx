/*
 * Asks in a dialog whether to go on with a contract that is over budget, and turns the way it was
 * closed into a boolean. The answer is no until the confirm button says otherwise.
 */
import { TriangleAlert } from 'lucide-react';
import type { Contract } from '#core/records/contract.ts';
import { ConfirmDialog } from '#ui/dialogs/ConfirmDialog.tsx';
import { openDialog } from '#ui/dialogs/openDialog.ts';

interface OverBudgetQuestion {
  readonly contract: Pick<Contract, 'name'>;
  /** What is used of the budget, in words. */
  readonly label: string;
}

/** Asks whether to log time on a contract that is over its limit. True: go on. */
export async function requestOverBudgetAck(question: OverBudgetQuestion): Promise<boolean> {
  // Without a document there is nobody to ask, which counts as a no.
  if (typeof document === 'undefined') return false;
  let goOn = false;
  // The flag is read once the dialog's promise has settled, so onContinue has to run before that.
  // Closing in another way leaves it false.
  await openDialog((close) => <OverBudgetDialog {...question} onContinue={() => (goOn = true)} close={close} />);
  return goOn;
}

interface OverBudgetDialogProps extends OverBudgetQuestion {
  readonly onContinue: () => void;
  readonly close: () => void;
}

function OverBudgetDialog({ contract, label, onContinue, close }: OverBudgetDialogProps) {
  return (
    <ConfirmDialog
      title={`${contract.name || 'This contract'} is over budget`}
      icon={<TriangleAlert className="tlm-i tlm-i-20 mt-0.5 text-warning-ink" />}
      confirmLabel="Continue anyway"
      confirmStyle="btn-primary"
      cancelLabel="Cancel"
      onConfirm={onContinue}
      close={close}
    >
      {label && <p className="text-12">{label}</p>}
      <p>This time will still be logged. Continue anyway?</p>
    </ConfirmDialog>
  );
}
