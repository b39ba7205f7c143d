/*
 * Deletes in two rounds with the server: a check first, then, after the person confirms, the
 * deletion itself. isDeleting covers both requests but not the dialog between them. The timer
 * leaves the store, and the caller is told, only when the server reports success.
 */
import { useState } from 'react';
import type { Timer } from '#core/records/timer.ts';
import { checkTimerDelete, deleteTimer } from '#core/services/timers.ts';
import { dropTimer } from '#core/store/deletedTimers.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { confirmDelete } from '#ui/dialogs/confirmDelete.tsx';
import { ConfirmDialog } from '#ui/dialogs/ConfirmDialog.tsx';
import { openDialog } from '#ui/dialogs/openDialog.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';

/** Deletes a timer, once the server has nothing against it and the person has confirmed. */
export function useTimerDeletion(id: Timer['id'], onDeleted: () => void) {
  const { setItemFn } = useAppContext();
  const [isDeleting, setIsDeleting] = useState(false);

  async function remove() {
    setIsDeleting(true);
    const answer = await deleteTimer(id);
    setIsDeleting(false);
    if (!answer.success) return toastFailure(answer, 'Failed to delete timer. Please try again.');
    dropTimer({ setItemFn }, id);
    onDeleted();
  }

  async function askToDelete() {
    setIsDeleting(true);
    const check = await checkTimerDelete(id);
    setIsDeleting(false);
    // Ends here only if the check succeeded, forbids the deletion and counts at least one
    // protected timer. Any other answer, a failed check included, leads to the confirmation, and
    // the answer of deleteTimer then decides.
    if (check.success && !check.can_delete && check.protected_count > 0) {
      return tellOfProtected(check.message || protectedText(check.protected_count));
    }
    confirmDelete({
      title: 'Confirm',
      message: 'Are you sure to delete this timer?',
      confirmLabel: 'Confirm',
      onConfirm: remove,
    });
  }

  return { isDeleting, askToDelete };
}

/**
 * The dialog is given no confirm action: it only informs, and nothing waits for its result.
 */
function tellOfProtected(message: string): void {
  void openDialog((close) => (
    <ConfirmDialog title="Cannot Delete Timer" cancelLabel="OK" close={close}>
      <p>{message}</p>
    </ConfirmDialog>
  ));
}

/**
 * Serves when the check came without a message of its own.
 */
function protectedText(count: number): string {
  return `This timer has ${count} child timer(s) that have been invoiced or reviewed. These child timers must be removed from invoices before the parent timer can be deleted.`;
}
