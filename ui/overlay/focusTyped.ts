import type { KeyboardEvent } from 'react';
import { foldText } from '#core/lib/foldText.ts';

/** Letters that follow each other faster are one word. */
const PAUSE_MS = 700;
const typedIn = new WeakMap<HTMLElement, { readonly word: string; readonly at: number }>();

/** Letters lead to the entry of a menu that begins with them; the same letter again leads to the next one. */
export function focusTyped(event: KeyboardEvent<HTMLElement>): void {
  const { key, ctrlKey, metaKey, altKey, timeStamp, currentTarget } = event;
  const last = typedIn.get(currentTarget);
  const isGoingOn = last !== undefined && timeStamp - last.at < PAUSE_MS;
  if (key.length !== 1 || ctrlKey || metaKey || altKey || (key === ' ' && !isGoingOn)) return;
  event.preventDefault(); // a space would press the entry
  const letter = foldText(key);
  const word = isGoingOn && last.word !== letter ? last.word + letter : letter;
  typedIn.set(currentTarget, { word, at: timeStamp });

  const entries = [...currentTarget.querySelectorAll<HTMLElement>('a, button')];
  const from = entries.indexOf(document.activeElement as HTMLElement) + (word.length > 1 ? 0 : 1);
  [...entries.slice(from), ...entries.slice(0, from)]
    .find(({ textContent }) => foldText(textContent.trim()).startsWith(word))
    ?.focus();
}
