import { toastNotification } from '#ui/toasts/toasts.ts';

/** Stays until it is closed. A dialog would take the focus, and whoever is typing would close it unread. */
export function notifyVaultLocked(): void {
  toastNotification('Vault locked due to inactivity', undefined, undefined, { autoClose: false });
}
