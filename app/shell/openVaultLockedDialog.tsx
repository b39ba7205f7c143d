import { ConfirmDialog } from '#ui/dialogs/ConfirmDialog.tsx';
import { openDialog } from '#ui/dialogs/openDialog.ts';
import { isEditable } from './keyboard/isEditable.ts';

/** Opens once nobody is typing: a dialog takes the focus, and would swallow the next letters. */
export function openVaultLockedDialog(text: string): void {
  const field = document.activeElement;
  if (isEditable(field)) field!.addEventListener('blur', () => openVaultLockedDialog(text), { once: true });
  else void openDialog((close) => <ConfirmDialog title={text} cancelLabel="OK" close={close} />);
}
