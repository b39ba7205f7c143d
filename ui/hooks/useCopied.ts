import { copyText } from '#core/lib/copyText.ts';
import { toastError } from '../toasts/toasts.ts';
import { useBriefly } from './useBriefly.ts';

/** Milliseconds. */
const SHOWN_FOR = 1500;

/** For what is copied by a press, and says "Copied" in its own place for a while. */
export function useCopied(): readonly [isCopied: boolean, copy: (text: string) => Promise<void>] {
  const [isCopied, showCopied] = useBriefly(SHOWN_FOR);
  const copy = async (text: string) => {
    if (await copyText(text)) showCopied();
    else toastError("Couldn't copy — select it and copy by hand.");
  };
  return [isCopied, copy];
}
