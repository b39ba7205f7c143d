import { ConfirmDialog } from './ConfirmDialog.tsx';
import { openDialog } from './openDialog.ts';

export interface ConfirmOptions {
  readonly title?: string;
  /** Names what is lost. */
  readonly message?: string;
  readonly confirmLabel?: string;
  readonly cancelLabel?: string;
  readonly danger?: boolean;
  /** The dialog stays busy until this has ended. */
  readonly onConfirm?: () => unknown;
  readonly onCancel?: () => void;
}

/**
 * Asks before a risky step, from anywhere; the answer comes through `onConfirm` and `onCancel`. Returns what takes the
 * question back, which is of no use after `onClosed`.
 */
export function confirmDelete(options: ConfirmOptions = {}, onClosed?: () => void): () => void {
  let withdraw = () => {};
  if (typeof document === 'undefined') return withdraw;
  void openDialog((close) => {
    withdraw = close;
    return <ConfirmDeleteDialog {...options} close={close} />;
  }).then(onClosed);
  return withdraw;
}

function ConfirmDeleteDialog({
  title = 'Are you sure?',
  message = '',
  confirmLabel = 'Delete',
  cancelLabel = 'Cancel',
  danger = true,
  ...actions
}: ConfirmOptions & { readonly close: () => void }) {
  return (
    <ConfirmDialog
      {...actions}
      title={title}
      confirmLabel={confirmLabel}
      confirmStyle={danger ? 'btn-danger' : 'btn-primary'}
      cancelLabel={cancelLabel}
    >
      {message && <p>{message}</p>}
    </ConfirmDialog>
  );
}
