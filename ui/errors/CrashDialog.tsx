/*
 * Draws the alert shown for a broken area, with the title as its accessible name and the message
 * tied on as its description through a generated id. The button and the surrounding `Dialog` get
 * the same `onClose`, so the owner has one place to handle closing.
 */
import { useId, useRef } from 'react';
import { Dialog } from '../dialogs/Dialog.tsx';

interface CrashDialogProps {
  readonly title: string;
  readonly message: string;
  readonly onClose: () => void;
}

/** Above the overlay stack, the toasts and the tooltips. */
const CRASH_LEVEL = 100_000;

/** Tells that an area is broken. */
export function CrashDialog({ title, message, onClose }: CrashDialogProps) {
  const messageId = useId();
  const closeButton = useRef<HTMLButtonElement>(null);
  return (
    <Dialog
      role="alertdialog"
      name={title}
      describedBy={messageId}
      level={CRASH_LEVEL}
      onClose={onClose}
      initialFocus={closeButton}
      className="w-96 px-5 pt-5 pb-4"
    >
      <h2 className="text-16 font-semibold">{title}</h2>
      <p id={messageId} className="mt-1 mb-4 text-ink-2">
        {message}
      </p>
      <button ref={closeButton} type="button" className="tlm-btn btn-primary self-end" onClick={onClose}>
        Close
      </button>
    </Dialog>
  );
}
