import { useEffect, useLayoutEffect, useRef, useState, useSyncExternalStore } from 'react';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { isBlank } from '../message/isBlank.ts';
import { keepTyped, putBackAbandoned, refusedText, typedText } from './richDrafts.ts';

/** What is being written in a room, and when the editor has to show it anew. */
export function useRichDraft(place: string, serverDraft: string) {
  const draft = useSyncExternalStore(unsentTexts.subscribe, () => unsentTexts.now().get(place));
  const text = typedText(draft, serverDraft);
  useEffect(() => void putBackAbandoned(place), [place]);

  /** What the editor has already. */
  const held = useRef({ place, text });
  const [revision, setRevision] = useState(0);
  useLayoutEffect(() => {
    if (held.current.place === place && held.current.text === text) return;
    held.current = { place, text };
    // oxlint-disable-next-line react/set-state-in-effect -- the editor tells what is typed there before it is drawn
    setRevision((last) => last + 1);
  }, [place, text]);

  return {
    text,
    revision,
    refused: refusedText(draft),
    onType(html: string): void {
      held.current = { place, text: isBlank(html) ? '' : html };
      keepTyped(place, html, serverDraft);
    },
  };
}
