import { useEffect, useState } from 'react';
import { ConfirmDialog } from './ConfirmDialog.tsx';
import { openDialog } from './openDialog.ts';

export interface ConfirmOptions {
  readonly title?: string;
  /** Names what is lost. */
  readonly message?: string;
  /** What has to be said besides, where the server is asked for it first. Nobody can go on before that is known. */
  readonly warning?: Promise<string | undefined>;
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
  warning,
  confirmLabel = 'Delete',
  cancelLabel = 'Cancel',
  danger = true,
  ...actions
}: ConfirmOptions & { readonly close: () => void }) {
  const [known, setKnown] = useState(warning ? undefined : '');
  useEffect(() => {
    warning?.then((text = '') => setKnown(text)).catch(() => setKnown(''));
  }, [warning]);
  return (
    <ConfirmDialog
      {...actions}
      title={title}
      confirmLabel={confirmLabel}
      confirmStyle={danger ? 'btn-danger' : 'btn-primary'}
      cancelLabel={cancelLabel}
      isIncomplete={known === undefined}
    >
      {message && <p>{message}</p>}
      {warning && (
        <p role="status" className="empty:-mt-1">
          {known}
        </p>
      )}
    </ConfirmDialog>
  );
}
