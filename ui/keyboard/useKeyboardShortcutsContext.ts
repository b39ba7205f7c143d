import { createContext, useContext } from 'react';
import type { KeyboardShortcut } from './shortcuts.ts';

interface KeyboardShortcuts {
  /** In the order in which they are tried and listed. */
  readonly shortcuts: readonly KeyboardShortcut[];
  /** Takes the place of the one with the same id, if there is one. */
  readonly registerShortcut: (shortcut: KeyboardShortcut) => void;
  readonly unregisterShortcut: (id: string) => void;
  readonly isHelpOpen: boolean;
  readonly toggleHelp: () => void;
}

export const KeyboardShortcutsContext = createContext<KeyboardShortcuts | undefined>(undefined);

export function useKeyboardShortcutsContext(): KeyboardShortcuts {
  const context = useContext(KeyboardShortcutsContext);
  if (!context) throw new Error('useKeyboardShortcutsContext must be used within KeyboardShortcutsProvider');
  return context;
}
