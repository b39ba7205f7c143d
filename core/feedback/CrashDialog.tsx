import { useId, type KeyboardEvent, type MouseEvent } from 'react';
import { createPortal } from 'react-dom';

interface Props {
  readonly title: string;
  readonly message: string;
  readonly onClose: () => void;
}

/** Tells that an area is broken. A modal of the browser's own, so it lies above every other overlay. */
export function CrashDialog({ title, message, onClose }: Props) {
  const id = useId();
  // An overlay around the broken area would take the click and the key for its own.
  const handleClick = (event: MouseEvent) => {
    event.stopPropagation();
    if (event.target === event.currentTarget) onClose();
  };
  const handleKey = (event: KeyboardEvent) => {
    if (event.key === 'Tab') event.preventDefault(); // there is nowhere else to go
    if (event.key !== 'Escape') return;
    event.preventDefault();
    event.stopPropagation();
    onClose();
  };
  return createPortal(
    <dialog
      ref={openModal}
      aria-labelledby={`${id}-title`}
      aria-describedby={`${id}-message`}
      className="size-full max-h-none max-w-none bg-backdrop text-ink backdrop:hidden"
      onCancel={onClose}
    >
      <div
        role="presentation"
        className="grid size-full place-items-center"
        onMouseDown={(event) => event.preventDefault()} // the focus stays on the button
        onClick={handleClick}
      >
        <div className="tlm-dialog w-96 px-5 pt-5 pb-4">
          <h2 id={`${id}-title`} className="text-16 font-semibold">
            {title}
          </h2>
          <p id={`${id}-message`} className="mt-1 mb-4 text-ink-2">
            {message}
          </p>
          <button type="button" className="tlm-btn btn-primary self-end" onClick={onClose} onKeyDown={handleKey}>
            Close
          </button>
        </div>
      </div>
    </dialog>,
    document.body,
  );
}

/** Opening moves the focus to the button, closing gives it back. */
function openModal(dialog: HTMLDialogElement) {
  dialog.showModal();
  return () => dialog.close();
}
