import { useEffectEvent, useLayoutEffect } from 'react';
import type { KeyboardShortcut } from '#ui/keyboard/shortcuts.ts';
import { isTopmost } from '#ui/overlay/overlayStack.ts';
import { findShortcut } from './findShortcut.ts';

/** Of the list of shortcuts: above everything that they are used in, other dialogs included. */
export const HELP_LEVEL = 9999;

interface ListenerOptions {
  readonly enabled?: boolean;
  /** Keeps the browser, and whatever has the focus, from acting on the key as well. */
  readonly preventDefault?: boolean;
  /** Called before a shortcut runs. */
  readonly onRun?: (shortcut: KeyboardShortcut) => void;
}

/** Runs the first of the shortcuts that a key press in the window belongs to. */
export function useShortcutListener(
  shortcuts: readonly KeyboardShortcut[],
  { enabled = true, preventDefault = true, onRun }: ListenerOptions = {},
): void {
  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    const shortcut = findShortcut(shortcuts, event, document.activeElement);
    if (!shortcut) return;
    if (preventDefault || shortcut.preventDefault) {
      event.preventDefault();
      event.stopPropagation();
    }
    // What lies above all that a shortcut could open has to be closed first.
    if (event.repeat || !isTopmost(HELP_LEVEL)) return;
    onRun?.(shortcut);
    shortcut.handler();
  });
  useLayoutEffect(() => {
    if (!enabled) return;
    const listener = (event: KeyboardEvent) => onKeyDown(event);
    // In the capture phase, before the focused field: it may react to a shorter combination, such as Control+Enter.
    window.addEventListener('keydown', listener, { capture: true });
    return () => window.removeEventListener('keydown', listener, { capture: true });
  }, [enabled]);
}
