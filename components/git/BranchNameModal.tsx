/*
 * Asks for a branch name in a dialog that starts from a suggestion, and hands back the trimmed
 * name once it passes the check for a ref name. The dialog passes the name out through onConfirm
 * and then closes, which lets the waiting askForBranchName return it. Closing in another way
 * leaves the result undefined.
 */
import { useId, useRef, useState, type SyntheticEvent } from 'react';
import { isRefName } from '#core/desktop/isRefName.ts';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { DialogHead } from '#ui/dialogs/DialogHead.tsx';
import { openDialog } from '#ui/dialogs/openDialog.ts';
import { InputLabel } from '#ui/forms/InputLabel.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';

interface BranchQuestion {
  readonly taskTitle: string | null;
  readonly suggestedBranchName: string;
}

/** Asks what a task's branch is to be called. Resolves to nothing when the person cancels. */
export async function askForBranchName(question: BranchQuestion): Promise<string | undefined> {
  // Filled only by onConfirm, so undefined is how a caller tells a cancel from an answer.
  let name: string | undefined;
  await openDialog((close) => (
    <BranchNameModal {...question} onConfirm={(chosen) => (name = chosen)} onClose={close} />
  ));
  return name;
}

interface BranchNameModalProps extends BranchQuestion {
  readonly onConfirm: (name: string) => void;
  readonly onClose: () => void;
}

function BranchNameModal({ taskTitle, suggestedBranchName, onConfirm, onClose }: BranchNameModalProps) {
  const field = useRef<HTMLInputElement>(null);
  const id = useId();
  const [typed, setTyped] = useState(suggestedBranchName);
  // Set by a refused submit and cleared by the next edit, so the error doesn't show while a name
  // is still being typed.
  const [isRefused, setIsRefused] = useState(false);
  // The button, the check and the result share this trimmed text: " fix-1 " is confirmed as
  // "fix-1", and spaces alone count as no name.
  const name = typed.trim();

  const submit = (event: SyntheticEvent) => {
    // Otherwise the browser would send the form itself and load the page anew.
    event.preventDefault();
    if (!name) return;
    if (!isRefName(name)) {
      setIsRefused(true);
      // The dialog stays open with the text as typed, and the focus goes back to the field for a
      // correction.
      return field.current?.focus();
    }
    // Handed over before closing, so the name is in place when askForBranchName goes on.
    onConfirm(name);
    onClose();
  };

  return (
    <Dialog name="Confirm Branch Name" initialFocus={field} onClose={onClose} className="w-[640px]">
      <DialogHead title="Confirm Branch Name" onClose={onClose} />
      <form className="contents" onSubmit={submit}>
        <div className="overflow-y-auto px-6 py-4">
          <p className="mb-4 wrap-anywhere text-ink-2">Task: {taskTitle}</p>
          <InputLabel htmlFor={id} value="Git Branch Name" />
          <TextInput
            ref={field}
            id={id}
            value={typed}
            placeholder="task-123-feature-name"
            autoComplete="off"
            autoCapitalize="off"
            spellCheck={false}
            aria-invalid={isRefused}
            aria-describedby={`${id}-hint`}
            onChange={(event) => {
              setTyped(event.target.value);
              setIsRefused(false);
            }}
          />
          <span id={`${id}-hint`} aria-live="polite" className={`tlm-hint ${isRefused ? 'is-error' : ''}`}>
            {isRefused
              ? 'Git takes no such name. Use letters, digits and hyphens, without spaces.'
              : 'Edit the branch name if needed. Use lowercase with hyphens (e.g., task-123-feature-name)'}
          </span>
        </div>
        <div className="tlm-dialog-foot">
          <button type="button" className="tlm-btn btn-secondary" onClick={onClose}>
            Cancel
          </button>
          <button type="submit" className="tlm-btn btn-primary" disabled={!name}>
            Create Branch & Start Timer
          </button>
        </div>
      </form>
    </Dialog>
  );
}
