import { type ComponentProps, useId } from 'react';
import type { Work } from '../forms/useSubmission.ts';
import { dropHeldEnter } from '../keyboard/dropHeldEnter.ts';
import { Spinner } from '../loading/Spinner.tsx';
import { useFormDialog } from './useFormDialog.ts';

interface FormActionProps extends ComponentProps<'button'> {
  readonly work: Work;
  /** In place of its text while it is at work; else a spinner lies over it. */
  readonly busyLabel?: string;
}

/** A button of a `FormDialog` that sends something: "Save", "Save and send", "Delete". */
export function FormAction({ work, busyLabel, disabled, className = '', children, ...button }: FormActionProps) {
  const id = useId();
  const { running, run } = useFormDialog();
  const isBusy = running === id;
  const isCovered = isBusy && !busyLabel;
  return (
    <button
      type="button"
      {...button}
      className={`tlm-btn relative ${className}`}
      disabled={disabled || running !== undefined}
      aria-busy={isBusy}
      onKeyDown={dropHeldEnter}
      onClick={(event) => {
        event.preventDefault(); // the form would send it once more
        if (event.detail > 1) return; // a double click may have done one thing already, and found another button there
        void run(id, work);
      }}
    >
      {isCovered ? (
        <>
          <span className="inline-flex items-center gap-1.5 opacity-0">{children}</span>
          <span className="absolute inset-0 grid place-items-center">
            <Spinner />
          </span>
        </>
      ) : isBusy ? (
        <>
          <Spinner size="sm" />
          {busyLabel}
        </>
      ) : (
        children
      )}
    </button>
  );
}
