import type { ToastOptions } from 'react-toastify/unstyled';
import { copyText } from '#core/lib/copyText.ts';
import { toastError, toastSuccess } from './toasts.ts';

interface Options extends ToastOptions {
  /** The same text with its markup. */
  readonly html?: string;
}

/** Copies a text and says so ("Password copied"), or that the browser refused. */
export async function copyWithToast(text: string, message: string, { html, ...toast }: Options = {}): Promise<void> {
  if (await copyText(text, html)) toastSuccess(message, toast);
  else toastError("The browser didn't allow copying. Mark the text and copy it by hand.");
}
