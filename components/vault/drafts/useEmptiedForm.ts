import { type RefObject, useLayoutEffect } from 'react';

/**
 * Empties the fields of a form that is gone: React holds on to the last field in focus, and so to all around it, until the
 * focus moves on.
 */
export function useEmptiedForm(form: RefObject<HTMLFormElement | null>, isShown = true): void {
  useLayoutEffect(() => {
    const element = form.current;
    const empty = () => {
      if (!element || element.isConnected) return;
      for (const field of element.querySelectorAll<HTMLInputElement | HTMLTextAreaElement>('input, textarea')) {
        field.defaultValue = field.value = '';
      }
    };
    return () => queueMicrotask(empty);
  }, [form, isShown]);
}
