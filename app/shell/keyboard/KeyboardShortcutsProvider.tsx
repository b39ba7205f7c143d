import { type ReactNode, useCallback, useMemo, useRef, useState } from 'react';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { ErrorBoundary } from '#ui/errors/ErrorBoundary.tsx';
import { KEYBOARD_SHORTCUTS, type KeyboardShortcut } from '#ui/keyboard/shortcuts.ts';
import { KeyboardShortcutsContext } from '#ui/keyboard/useKeyboardShortcutsContext.ts';
import { NOT_OPENED, OnDemand } from '#ui/loading/onDemand.tsx';
import { useShortcutListener } from './useShortcutListener.ts';

const loadHelp = () => loadOnDemand(() => import('./KeyboardShortcutsHelp.tsx'));

/** Keeps the shortcuts that components register, and listens to the keyboard for them. */
export function KeyboardShortcutsProvider({ children }: { readonly children: ReactNode }) {
  const [registered, setRegistered] = useState<readonly KeyboardShortcut[]>([]);
  const latest = useRef(registered); // several components may register before the next render
  const [isHelpOpen, setIsHelpOpen] = useState(false);

  const toggleHelp = useCallback(() => setIsHelpOpen((isOpen) => !isOpen), []);

  const change = useCallback((shortcuts: readonly KeyboardShortcut[]) => {
    latest.current = shortcuts;
    setRegistered(shortcuts);
  }, []);

  const registerShortcut = useCallback(
    (shortcut: KeyboardShortcut) => {
      const isKnown = latest.current.some(({ id }) => id === shortcut.id);
      if (isKnown) console.warn(`Shortcut with id "${shortcut.id}" already exists. Updating instead.`);
      change(
        isKnown
          ? latest.current.map((known) => (known.id === shortcut.id ? shortcut : known))
          : [...latest.current, shortcut],
      );
    },
    [change],
  );

  const unregisterShortcut = useCallback(
    (id: string) => change(latest.current.filter((shortcut) => shortcut.id !== id)),
    [change],
  );

  const shortcuts = useMemo(
    () => [{ ...KEYBOARD_SHORTCUTS.SHOW_HELP, handler: toggleHelp }, ...registered],
    [registered, toggleHelp],
  );
  // The help lies above all else, so it makes way for what a shortcut opens.
  const onRun = ({ id }: KeyboardShortcut) => id !== KEYBOARD_SHORTCUTS.SHOW_HELP.id && setIsHelpOpen(false);
  useShortcutListener(shortcuts, { onRun });

  const context = useMemo(
    () => ({ shortcuts, registerShortcut, unregisterShortcut, isHelpOpen, toggleHelp }),
    [shortcuts, registerShortcut, unregisterShortcut, isHelpOpen, toggleHelp],
  );
  return (
    <KeyboardShortcutsContext value={context}>
      {children}
      {isHelpOpen && (
        <ErrorBoundary label="keyboard-shortcuts" {...NOT_OPENED} onReset={toggleHelp}>
          <OnDemand load={loadHelp} props={{ shortcuts, onClose: toggleHelp }} />
        </ErrorBoundary>
      )}
    </KeyboardShortcutsContext>
  );
}
