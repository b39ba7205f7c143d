import { useLayoutEffect, useRef, useState } from 'react';
import { isSameDescription } from '#core/lib/sameDescription.ts';

/**
 * For a description that others write, too. `shown` counts the texts that didn't come from the editor itself: it takes over
 * those alone. What comes from there passes through `own`.
 */
export function useRevision(text: string) {
  const last = useRef(text);
  const [shown, setShown] = useState(0);
  useLayoutEffect(() => {
    const isOwn = isSameDescription(text, last.current); // as the server keeps it, perhaps without blank lines
    last.current = text;
    if (!isOwn) setShown((count) => count + 1);
  }, [text]);
  return { shown, own: (html: string) => (last.current = html) };
}
