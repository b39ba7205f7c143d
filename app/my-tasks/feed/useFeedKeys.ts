import { useEffect, useEffectEvent } from 'react';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { isPageCovered } from '#ui/overlay/overlayStack.ts';

/** By the key, letters in lower case: whether it did something, so that the browser leaves it alone. */
type FeedKeys = Readonly<Record<string, ((isRepeated: boolean) => boolean) | undefined>>;

const OWN_KEYS =
  'input, textarea, select, button, a, [contenteditable]:not([contenteditable="false"]), [role="complementary"]';

/**
 * Single keys that work on the whole page, but neither on what has keys of its own, as a drawer has,
 * nor below anything that lies over the page.
 */
export function useFeedKeys(keys: FeedKeys): void {
  const press = useEffectEvent((event: KeyboardEvent) => {
    const { key, target, metaKey, ctrlKey, altKey } = event;
    if (event.defaultPrevented || metaKey || ctrlKey || altKey || isComposing(event) || isPageCovered()) return;
    if (target instanceof Element && target.closest(OWN_KEYS)) return;
    const act = keys[key.length === 1 ? key.toLowerCase() : key];
    if (act?.(event.repeat)) event.preventDefault();
  });
  useEffect(() => {
    window.addEventListener('keydown', press);
    return () => window.removeEventListener('keydown', press);
  }, []);
}
