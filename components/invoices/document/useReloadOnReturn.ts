import { type RefObject, useEffect, useRef } from 'react';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { isEditable } from '#ui/keyboard/isEditable.ts';

/** Loads a document again for who comes back to its window; under a field in which they type, once they have left that. */
export function useReloadOnReturn(place: RefObject<HTMLElement | null>, reload: () => Promise<void>): void {
  const isDue = useRef(false);
  const isTyping = () => {
    const { activeElement } = document;
    const isField = isEditable(activeElement) && !activeElement!.matches('[type=checkbox]');
    return isField && Boolean(place.current?.contains(activeElement));
  };
  const reloadUnlessTyping = () => {
    isDue.current = isTyping();
    if (!isDue.current) void reload();
  };
  useRefetchOnReturn(reloadUnlessTyping, { minHiddenTime: 0 });
  useEffect(() => {
    // Once the next field has the focus, or none.
    const onLeave = () => setTimeout(() => isDue.current && reloadUnlessTyping());
    document.addEventListener('focusout', onLeave);
    return () => document.removeEventListener('focusout', onLeave);
  });
}
