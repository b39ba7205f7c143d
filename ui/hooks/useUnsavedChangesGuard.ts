import { type ConfirmOptions, confirmDelete } from '../dialogs/confirmDelete.tsx';

/** The handler that closes a form: it asks first when something typed would be lost. */
export function useUnsavedChangesGuard(
  isDirty: boolean,
  close: () => void,
  words: Pick<ConfirmOptions, 'title' | 'message' | 'confirmLabel'> = {},
): () => void {
  return () => {
    if (!isDirty) return close();
    confirmDelete({
      title: 'You have unsaved data.',
      message: 'Are you sure you want to close? Your changes will be lost.',
      confirmLabel: 'Discard changes',
      cancelLabel: 'Keep editing',
      ...words,
      onConfirm: close,
    });
  };
}
