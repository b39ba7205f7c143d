import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState, useSyncExternalStore } from 'react';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { isBlank } from '../message/isBlank.ts';
import { keepTyped, putBackAbandoned, refusedText, type SentText, typedText } from './richDrafts.ts';

/**
 * What is being written in a room, and when the editor has to show it anew. `isInChat` knows the messages that are not sent
 * and stand in the chat.
 */
export function useRichDraft(place: string, serverDraft: string, isInChat: (id: SentText['id']) => boolean) {
  const draft = useSyncExternalStore(unsentTexts.subscribe, () => unsentTexts.now().get(place));
  const text = typedText(draft, serverDraft);
  const onShow = useEffectEvent(() => void putBackAbandoned(place, isInChat));
  useEffect(() => onShow(), [place]);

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
