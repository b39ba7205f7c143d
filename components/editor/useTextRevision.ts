import { useLayoutEffect, useRef, useState } from 'react';
import { isSameDescription } from '#core/lib/sameDescription.ts';

/**
 * Counts the texts that didn't come from a `RichTextEditor` itself, such as a draft that is back: `shown` is its
 * `chatStatus`, and what it gives goes through `own`.
 */
export function useTextRevision(text: string) {
  const last = useRef(text);
  const [shown, setShown] = useState(0);
  useLayoutEffect(() => {
    const isOwn = isSameDescription(text, last.current); // as the server keeps it, perhaps without blank lines
    last.current = text;
    if (!isOwn) setShown((count) => count + 1);
  }, [text]);
  return { shown, own: (html: string) => (last.current = html) };
}
