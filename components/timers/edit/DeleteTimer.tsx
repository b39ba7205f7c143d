/*
 * Asks the server whether the timer may go, then the person, and only then deletes it. Each step
 * can end the work: protected timers lead to an explanation, a "no" ends it silently, and a
 * refusal is returned to FormAction. Only after a success is the timer dropped from the store and
 * onDeleted called.
 */
import { Trash2 } from 'lucide-react';
import type { Timer } from '#core/records/timer.ts';
import { checkTimerDelete, deleteTimer } from '#core/services/timers.ts';
import { dropTimer } from '#core/store/deletedTimers.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { ConfirmDialog } from '#ui/dialogs/ConfirmDialog.tsx';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { FormAction } from '#ui/dialogs/FormAction.tsx';
import { openDialog } from '#ui/dialogs/openDialog.ts';

const NOT_DELETED = 'Failed to delete timer. Please try again.';
const QUESTION = { title: 'Confirm', message: 'Are you sure to delete this timer?', confirmLabel: 'Confirm' };

interface DeleteTimerProps {
  readonly id: Timer['id'];
  readonly onDeleted: () => void;
}

/** Deletes the timer of the form around it, once the server has nothing against it and the person has confirmed. */
export function DeleteTimer({ id, onDeleted }: DeleteTimerProps) {
  const { setItemFn } = useAppContext();

  async function remove() {
    const check = await checkTimerDelete(id);
    // Only an answer that names protected timers stops the work here. When the check itself fails,
    // the person is asked all the same, and deleteTimer decides.
    if (check.success && !check.can_delete && check.protected_count > 0) {
      return explainProtection(check.message || protectedText(check.protected_count));
    }
    if (!(await confirmed(QUESTION))) return;
    const answer = await deleteTimer(id);
    // The server's own message goes first; the general text stands in for an empty or absent one.
    if (!answer.success) return { ...answer, message: answer.message || NOT_DELETED };
    // Comes before onDeleted, so that the caller is told once the timer has been dropped.
    dropTimer({ setItemFn }, id);
    onDeleted();
  }

  return (
    <FormAction className="btn-ghost text-danger-ink" work={remove}>
      <Trash2 className="tlm-i" /> Delete
    </FormAction>
  );
}

function explainProtection(message: string): Promise<void> {
  return openDialog((close) => (
    <ConfirmDialog title="Cannot Delete Timer" cancelLabel="OK" close={close}>
      <p>{message}</p>
    </ConfirmDialog>
  ));
}

function protectedText(count: number): string {
  return `This timer has ${count} child timer(s) that have been invoiced or reviewed. These child timers must be removed from invoices before the parent timer can be deleted.`;
}
