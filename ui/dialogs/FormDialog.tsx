import { type MouseEvent, type ReactNode, useLayoutEffect, useRef } from 'react';
import { FieldErrorsContext } from '../forms/fieldErrors.ts';
import { focusFault } from '../forms/focusFault.ts';
import type { FormDraft } from '../forms/useFormDraft.ts';
import { useSubmission, type Work } from '../forms/useSubmission.ts';
import { useUnsavedChangesGuard } from '../hooks/useUnsavedChangesGuard.ts';
import { dropHeldEnter } from '../keyboard/dropHeldEnter.ts';
import { FailureNotice } from '../loading/FailureNotice.tsx';
import { HoverTooltip } from '../overlay/HoverTooltip.tsx';
import type { LossWords } from './askToDiscard.ts';
import { Dialog, type DialogProps } from './Dialog.tsx';
import { DialogHead } from './DialogHead.tsx';
import { DraftNotice } from './DraftNotice.tsx';
import { FormAction } from './FormAction.tsx';
import { FormDialogContext } from './useFormDialog.ts';

interface FormDialogProps extends Pick<
  DialogProps,
  'describedBy' | 'initialFocus' | 'isSticky' | 'goesOn' | 'className' | 'backdrop'
> {
  readonly title: string;
  readonly icon?: ReactNode;
  /** What else stands between the title and the close mark. */
  readonly head?: ReactNode;
  /** Whether closing would lose something typed: it asks first then. */
  readonly isChanged: boolean;
  /** Of the fields, where they outlive the page. Who closes the dialog gives it up; `save` calls its `forget`. */
  readonly draft?: FormDraft;
  readonly lossWords?: LossWords;
  /** Closes the dialog, unasked. */
  readonly onClose: () => void;
  /** Sends what was typed, and closes the dialog where nothing is left to do. None while there is nothing to save. */
  readonly save?: Work;
  readonly saveLabel?: ReactNode;
  readonly busyLabel?: string;
  readonly canSave?: boolean;
  /** False where one press by mistake would do too much: neither Enter in a field nor an impatient tap saves then. */
  readonly savesOnEnter?: boolean;
  /** Why it can't be saved yet. */
  readonly saveHint?: string;
  readonly cancelLabel?: string;
  /** False where its close mark is enough to leave it. */
  readonly hasCancel?: boolean;
  /** What it says of a refusal without a reason. */
  readonly failureText?: string;
  /** Offers to try again beside a failure: the same as the main button. */
  readonly canRetry?: boolean;
  /** At the left of the buttons: a `FormAction` that deletes, a way to another dialog. */
  readonly foot?: ReactNode;
  /** `FormAction`s between "Cancel" and the main one. */
  readonly actions?: ReactNode;
  /** False while there is nothing to do but to close it: its mark does that, too. */
  readonly hasFoot?: boolean;
  /** In place of the look of the part that holds the fields. */
  readonly bodyClassName?: string;
  readonly children: ReactNode;
}

/** Milliseconds between the presses of somebody who doesn't want to wait. */
const IMPATIENT = 1000;

/**
 * A dialog with something to fill in. It saves once at a time. A refusal leaves all as it was typed, and says why: at the
 * `FormField` concerned, else above the buttons.
 */
export function FormDialog({
  title,
  icon,
  head,
  isChanged,
  draft,
  lossWords,
  onClose,
  save,
  saveLabel = 'Save',
  busyLabel,
  canSave = true,
  savesOnEnter = true,
  saveHint,
  cancelLabel = 'Cancel',
  hasCancel = true,
  failureText = "This couldn't be saved. Try again.",
  canRetry = false,
  foot,
  actions,
  hasFoot = true,
  bodyClassName = 'tlm-dialog-body tlm-scrollbar grid scroll-py-8 gap-4 overflow-auto px-6 py-4 *:min-w-0',
  children,
  ...dialog
}: FormDialogProps) {
  const form = useRef<HTMLFormElement>(null);
  const cancelButton = useRef<HTMLButtonElement>(null);
  const mainButton = useRef<HTMLButtonElement>(null);
  const wasBusy = useRef(false);
  const pressedEarlier = useRef(-Infinity); // not of a step that takes care itself: after a refusal its button is meant
  const { running, run, errors, notice } = useSubmission(form, failureText);
  const isBusy = running !== undefined;
  const hasWords = isChanged || (draft !== undefined && draft.outdated.length > 0);
  const guard = useUnsavedChangesGuard(hasWords, lossWords, isBusy);
  const close = () =>
    guard(() => {
      draft?.forget();
      onClose();
    });

  // "Done" may have come in the place of the button that was pressed.
  useLayoutEffect(() => {
    const next = (hasFoot && cancelButton.current) || form.current!.closest<HTMLElement>('[role="dialog"]')!;
    if (!isBusy && wasBusy.current && document.activeElement?.contains(form.current)) next.focus();
    wasBusy.current = isBusy;
  }, [isBusy, hasFoot]);
  useLayoutEffect(() => focusFault(form.current!), [errors]);

  /** Who presses "Next" again and again while it loads doesn't mean the button that comes in its place. */
  const dropImpatient = (event: MouseEvent) => {
    if (savesOnEnter || event.timeStamp - pressedEarlier.current > IMPATIENT) return;
    if (!mainButton.current?.contains(event.target as Node)) return;
    pressedEarlier.current = event.timeStamp;
    event.preventDefault();
    event.stopPropagation();
  };

  const mainAction = save && (
    <FormAction
      ref={mainButton}
      type={savesOnEnter ? 'submit' : 'button'} // Enter in a field presses the one that submits
      className="btn-primary min-w-16"
      work={save}
      busyLabel={busyLabel}
      disabled={!canSave}
    >
      {saveLabel}
    </FormAction>
  );

  return (
    <Dialog {...dialog} name={title} isBusy={isBusy} onClose={close}>
      <FormDialogContext value={{ running, run }}>
        <FieldErrorsContext value={errors}>
          <form
            ref={form}
            className="contents"
            noValidate
            onSubmit={(event) => event.preventDefault()}
            onPointerDownCapture={({ timeStamp, pointerType }) => {
              // A finger's second tap counts as a first click, so the one that began the work is noted, too.
              if (savesOnEnter && (isBusy || pointerType === 'touch')) pressedEarlier.current = timeStamp;
            }}
            onClickCapture={dropImpatient}
          >
            <DialogHead title={title} icon={icon} isBusy={isBusy && !dialog.goesOn} onClose={close}>
              {head && (
                <div className="contents" inert={isBusy}>
                  {head}
                </div>
              )}
            </DialogHead>
            {draft?.isBack && hasWords && <DraftNotice draft={draft} isBusy={isBusy} />}
            <div className={bodyClassName} inert={isBusy}>
              {children}
            </div>
            {notice && (
              <FailureNotice
                className="mx-6 mb-3 flex-none"
                onRetry={canRetry ? () => mainButton.current!.click() : undefined}
              >
                {notice}
              </FailureNotice>
            )}
            <div className="tlm-dialog-foot" hidden={!hasFoot}>
              {foot && (
                <fieldset disabled={isBusy} className="mr-auto flex items-center gap-2">
                  {foot}
                </fieldset>
              )}
              {hasCancel && (
                <button
                  ref={cancelButton}
                  type="button"
                  className="tlm-btn btn-secondary"
                  disabled={isBusy}
                  onKeyDown={dropHeldEnter}
                  onClick={close}
                >
                  {cancelLabel}
                </button>
              )}
              {actions}
              {saveHint === undefined ? (
                mainAction
              ) : (
                <HoverTooltip text={!canSave && saveHint} className="inline-flex">
                  {mainAction}
                </HoverTooltip>
              )}
            </div>
          </form>
        </FieldErrorsContext>
      </FormDialogContext>
    </Dialog>
  );
}
