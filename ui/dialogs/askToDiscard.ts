import { type ConfirmOptions, confirmDelete } from './confirmDelete.tsx';

/** What to say in place of the usual words, to name what is lost. */
export type LossWords = Pick<ConfirmOptions, 'title' | 'message' | 'confirmLabel' | 'cancelLabel'>;

/** Asks whether typed text may be lost. Returns what takes the question back. */
export function askToDiscard(
  answers: Pick<ConfirmOptions, 'onConfirm' | 'onCancel'>,
  words: LossWords = {},
): () => void {
  return confirmDelete({
    title: 'You have unsaved data.',
    message: 'Are you sure you want to close? Your changes will be lost.',
    confirmLabel: 'Discard changes',
    cancelLabel: 'Keep editing',
    ...words,
    ...answers,
  });
}
