import { useState } from 'react';
import { useDebouncedCallback } from '#ui/hooks/useDebouncedCallback.ts';

const PAUSE_MS = 500;

/** A search as it is typed. The list follows at the end of typing, or as soon as something else is asked of it. */
export function useSearchText(search: string, onSearch: (search: string) => void) {
  const [text, setText] = useState(search);
  const [known, setKnown] = useState(search);
  /** What went from here last: when it comes back, the person may have typed on. */
  const [sent, setSent] = useState(search);
  if (known !== search) {
    setKnown(search);
    if (search !== sent) {
      setSent(search);
      setText(search);
    }
  }
  const send = (typed: string) => {
    setSent(typed);
    onSearch(typed);
  };
  const searchSoon = useDebouncedCallback(send, PAUSE_MS);
  return {
    text,
    /** The list doesn't know it yet. */
    isTyping: text.trim() !== search.trim(),
    setText(typed: string) {
      setText(typed);
      searchSoon(typed.trim());
      if (typed === '') searchSoon.flush();
    },
    searchNow: searchSoon.flush,
    /** For whoever asks for the list anyway: gives the text as it stands, which then waits no longer. */
    take(): string {
      searchSoon.cancel();
      setSent(text.trim());
      return text.trim();
    },
  };
}
