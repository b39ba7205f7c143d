import { useEffectEvent, useLayoutEffect } from 'react';
import type { ShortcutEntry } from './shortcuts.ts';
import { useKeyboardShortcutsContext } from './useKeyboardShortcutsContext.ts';

/** Offers an entry of `KEYBOARD_SHORTCUTS` while the component is there and gives a handler. */
export function useShortcut(entry: ShortcutEntry, handler: (() => void) | undefined): void {
  const { registerShortcut, unregisterShortcut } = useKeyboardShortcutsContext();
  const onPress = useEffectEvent(() => handler?.());
  const isOffered = handler !== undefined;
  // Before anybody sees the component: a first press may follow at once.
  useLayoutEffect(() => {
    if (!isOffered) return;
    registerShortcut({ ...entry, handler: () => onPress() });
    return () => unregisterShortcut(entry.id);
  }, [entry, isOffered, registerShortcut, unregisterShortcut]);
}
