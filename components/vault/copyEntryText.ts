import { copyWithToast } from '#ui/toasts/copyWithToast.ts';

export const copyEntryText = (text: string) => copyWithToast(text, 'Copied to clipboard', { autoClose: 2000 });
