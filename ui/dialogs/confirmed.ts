import { confirmDelete, type ConfirmOptions } from './confirmDelete.tsx';

/** Asks before a step, as `confirmDelete` does. Resolves to whether the person goes on; who signs out doesn't. */
export function confirmed(options: Omit<ConfirmOptions, 'onConfirm' | 'onCancel'>): Promise<boolean> {
  return new Promise((resolve) => {
    confirmDelete({ ...options, onConfirm: () => resolve(true) }, () => resolve(false));
  });
}
