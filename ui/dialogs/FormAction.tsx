import { type ComponentProps, useId } from 'react';
import type { Work } from '../forms/useSubmission.ts';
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
  return (
    <button
      type="button"
      {...button}
      className={`tlm-btn relative ${className} ${isBusy && !busyLabel ? 'text-transparent!' : ''}`}
      disabled={disabled || running !== undefined}
      aria-busy={isBusy}
      onClick={(event) => {
        event.preventDefault(); // the form would send it once more
        void run(id, work);
      }}
    >
      {isBusy &&
        (busyLabel ? (
          <Spinner size="sm" />
        ) : (
          <span className="absolute inset-0 grid place-items-center">
            <Spinner />
          </span>
        ))}
      {(isBusy && busyLabel) || children}
    </button>
  );
}
