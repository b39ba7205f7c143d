/*
 * Asks for the name of a task's branch in a dialog and hands the answer back as a promise.
 * askForBranchName opens the dialog and waits for it to close; the form passes a valid name out
 * through onConfirm just before closing. A cancelled dialog never calls onConfirm, so the result
 * stays undefined.
 */
import { useState } from 'react';
import { isRefName } from '#core/desktop/isRefName.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { openDialog } from '#ui/dialogs/openDialog.ts';
import { FormField } from '#ui/forms/FormField.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';

/** What begins on the branch. */
export type Worker = 'timer' | 'agent';

interface BranchQuestion {
  readonly taskTitle: string | null;
  readonly suggestedBranchName: string;
  readonly worker: Worker;
}

/** Asks what a task's branch is to be called. Resolves to nothing when the person cancels. */
export async function askForBranchName(question: BranchQuestion): Promise<string | undefined> {
  // Filled from inside the dialog and read after it has closed.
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

function BranchNameModal({ taskTitle, suggestedBranchName, worker, onConfirm, onClose }: BranchNameModalProps) {
  const [typed, setTyped] = useState(suggestedBranchName);
  // The check and the result use the trimmed name, while the field keeps what was typed: " task-1
  // " is confirmed as "task-1".
  const name = typed.trim();

  async function confirm() {
    // The key is the name of the form field that the message belongs to. The dialog is not closed
    // on this path, so the name can be corrected.
    if (!isRefName(name)) return { errors: { branch: NO_NAME } };
    // Has to come before onClose, because the name is read as soon as the dialog has closed.
    onConfirm(name);
    onClose();
  }

  return (
    <FormDialog
      title="Confirm Branch Name"
      className="w-[640px]"
      isChanged={typed !== suggestedBranchName}
      onClose={onClose}
      save={confirm}
      saveLabel={worker === 'agent' ? 'Create Branch & Start Claude' : 'Create Branch & Start Timer'}
      canSave={name !== ''}
    >
      <p className="wrap-anywhere text-ink-2">Task: {taskTitle}</p>
      <FormField
        name="branch"
        label="Git Branch Name"
        hint="Edit the branch name if needed. Use lowercase with hyphens (e.g., task-123-feature-name)"
        value={typed}
      >
        {(control) => (
          <TextInput
            {...control}
            isFocused
            value={typed}
            placeholder="task-123-feature-name"
            autoComplete="off"
            autoCapitalize="off"
            spellCheck={false}
            onChange={(event) => setTyped(event.target.value)}
          />
        )}
      </FormField>
    </FormDialog>
  );
}

const NO_NAME = 'Git takes no such name. Use letters, digits and hyphens, without spaces.';
