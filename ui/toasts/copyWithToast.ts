import type { ToastOptions } from 'react-toastify/unstyled';
import { copyText } from '#core/lib/copyText.ts';
import { toastError, toastSuccess } from './toasts.ts';

/** Copies a text and says so ("Password copied"), or that the browser refused. */
export async function copyWithToast(text: string, message: string, options?: ToastOptions): Promise<void> {
  if (await copyText(text)) toastSuccess(message, options);
  else toastError("The browser didn't allow copying. Mark the text and copy it by hand.");
}
