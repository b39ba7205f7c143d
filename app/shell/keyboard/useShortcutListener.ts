import { useEffect, useEffectEvent } from 'react';
import type { KeyboardShortcut } from '#ui/keyboard/shortcuts.ts';
import { findShortcut } from './findShortcut.ts';

interface ListenerOptions {
  readonly enabled?: boolean;
  /** Keeps the browser, and whatever has the focus, from acting on the key as well. */
  readonly preventDefault?: boolean;
  /** Told before a shortcut runs. */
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
    if (event.repeat) return;
    onRun?.(shortcut);
    shortcut.handler();
  });
  useEffect(() => {
    if (!enabled) return;
    const heard = (event: KeyboardEvent) => onKeyDown(event);
    // Before the field that has the focus: it may know a shorter combination, such as Control+Enter to send.
    window.addEventListener('keydown', heard, { capture: true });
    return () => window.removeEventListener('keydown', heard, { capture: true });
  }, [enabled]);
}
