import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { askToDiscard } from '../dialogs/askToDiscard.ts';
import { DraftNotice } from '../dialogs/DraftNotice.tsx';
import { FormAction } from '../dialogs/FormAction.tsx';
import { FormDialogContext } from '../dialogs/useFormDialog.ts';
import { scrollBoxOf } from '../lists/scrollBoxOf.ts';
import { FailureNotice } from '../loading/FailureNotice.tsx';
import { rememberOpener } from '../overlay/openers.ts';
import { useBusyFocus } from '../overlay/useBusyFocus.ts';
import { FieldErrorsContext } from './fieldErrors.ts';
import { focusFault } from './focusFault.ts';
import type { FormDraft } from './useFormDraft.ts';
import { useSubmission, type Work } from './useSubmission.ts';

interface NewEntryFormProps {
  /** What it does. */
  readonly title: string;
  readonly saveLabel: string;
  /** In place of it while something is sent; else a spinner lies over it. */
  readonly busyLabel?: string;
  readonly canSave?: boolean;
  readonly isChanged: boolean;
  readonly draft: FormDraft;
  /** Sends what was typed, and closes the form. */
  readonly save: Work;
  readonly failureText: string;
  /** None where what lies around the form has the way out of it. */
  readonly onClose?: () => void;
  /** In place of its frame. */
  readonly className?: string;
  readonly children: ReactNode;
}

/** Stands above a list while a new entry is written. It asks before something typed is lost. */
export function NewEntryForm({
  title,
  saveLabel,
  busyLabel,
  canSave = true,
  isChanged,
  draft,
  save,
  failureText,
  onClose,
  className = 'mb-4 rounded-card border border-line bg-canvas',
  children,
}: NewEntryFormProps) {
  const form = useRef<HTMLFormElement>(null);
  const { running, run, errors, notice } = useSubmission(form, failureText);
  const isBusy = running !== undefined;
  const hasWords = isChanged || draft.outdated.length > 0;
  useBusyFocus(form, isBusy);
  // What the new entry opens gives the focus back there, since the form is gone.
  useLayoutEffect(() => rememberOpener(form.current!, scrollBoxOf(form.current!) ?? null), []);
  useLayoutEffect(() => focusFault(form.current!), [errors]);

  const close = () => {
    draft.forget();
    onClose?.();
  };
  const cancel = () => (hasWords ? askToDiscard({ onConfirm: close }) : close());

  return (
    <FormDialogContext value={{ running, run }}>
      <FieldErrorsContext value={errors}>
        <form
          ref={form}
          aria-label={title}
          noValidate
          tabIndex={-1}
          className={`@container outline-none ${className}`}
          onSubmit={(event) => event.preventDefault()}
        >
          {draft.isBack && hasWords && (
            <div className="-mx-2">
              <DraftNotice draft={draft} isBusy={isBusy} />
            </div>
          )}
          <div className="grid gap-4 p-4 *:min-w-0 @lg:grid-cols-2" inert={isBusy}>
            {children}
          </div>
          {notice && <FailureNotice className="mx-4 mb-4">{notice}</FailureNotice>}
          <div className="flex justify-end gap-2 px-4 pb-4">
            {onClose && (
              <button type="button" className="tlm-btn btn-secondary" disabled={isBusy} onClick={cancel}>
                Cancel
              </button>
            )}
            <FormAction type="submit" className="btn-primary" work={save} busyLabel={busyLabel} disabled={!canSave}>
              {saveLabel}
            </FormAction>
          </div>
        </form>
      </FieldErrorsContext>
    </FormDialogContext>
  );
}
