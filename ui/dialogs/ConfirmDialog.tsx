import { useId, useRef, useState, type ReactNode } from 'react';
import { Dialog } from './Dialog.tsx';

interface ConfirmDialogProps {
  readonly title: string;
  readonly icon?: ReactNode;
  /** What the question is about. */
  readonly children?: ReactNode;
  /** Without one there is nothing to decide: the dialog only tells something. */
  readonly confirmLabel?: string;
  readonly confirmStyle?: 'btn-danger' | 'btn-primary';
  readonly cancelLabel: string;
  /** Not all is said yet that the person has to know before they go on. */
  readonly isIncomplete?: boolean;
  readonly onConfirm?: () => unknown;
  readonly onCancel?: () => void;
  readonly close: () => void;
}

/** A question with two answers. It stays until the confirmed action has ended, well or not. */
export function ConfirmDialog(props: ConfirmDialogProps) {
  const {
    title,
    icon,
    children,
    confirmLabel,
    confirmStyle = 'btn-primary',
    cancelLabel,
    isIncomplete = false,
    onConfirm,
    onCancel,
    close,
  } = props;
  const textId = useId();
  const cancelButton = useRef<HTMLButtonElement>(null);
  const [busyWidth, setBusyWidth] = useState<number>(); // the button keeps its width while it shows "…"
  const isBusy = busyWidth !== undefined;

  const confirm = async (width: number) => {
    setBusyWidth(width);
    try {
      await onConfirm?.();
    } finally {
      close(); // a failure goes on to the page's handler
    }
  };
  const cancel = () => {
    try {
      onCancel?.();
    } finally {
      close();
    }
  };

  return (
    <Dialog
      role="alertdialog"
      name={title}
      describedBy={textId}
      onClose={cancel}
      isBusy={isBusy}
      initialFocus={cancelButton} // the answer that changes nothing: Enter pressed too long does no harm
      className="w-96 px-5 pt-5 pb-4"
    >
      <div className="flex gap-3 overflow-y-auto wrap-anywhere">
        {icon}
        <div className="min-w-0">
          <h2 className="text-16 font-semibold">{title}</h2>
          <div id={textId} className="mt-1 flex flex-col gap-1 whitespace-pre-line text-ink-2">
            {children}
          </div>
        </div>
      </div>
      <div className="mt-4 flex shrink-0 justify-end gap-2">
        <button ref={cancelButton} type="button" className="tlm-btn btn-secondary" disabled={isBusy} onClick={cancel}>
          {cancelLabel}
        </button>
        {confirmLabel && (
          <button
            type="button"
            className={`tlm-btn ${confirmStyle}`}
            disabled={isBusy || isIncomplete}
            aria-busy={isBusy}
            style={{ minWidth: busyWidth }}
            onClick={(event) => confirm(event.currentTarget.offsetWidth)}
          >
            {isBusy ? '…' : confirmLabel}
          </button>
        )}
      </div>
    </Dialog>
  );
}
