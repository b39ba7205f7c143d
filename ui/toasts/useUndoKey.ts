import { useEffect, useEffectEvent } from 'react';
import { isEditable } from '../keyboard/isEditable.ts';

/** One for each change that can be undone, the newest last. */
const offers: object[] = [];

/** What somebody has chosen or ticked has no undo of its own, and may be what they want to take back. */
const isInText = () =>
  isEditable(document.activeElement) && !document.activeElement!.matches('select, [type="checkbox"], [type="radio"]');

/** Runs `undo` once on Ctrl+Z or ⌘Z, unless a newer change can be undone or the key belongs to a text. */
export function useUndoKey(undo: () => void): void {
  const onUndo = useEffectEvent(undo);
  useEffect(() => {
    const offer = {};
    const withdraw = () => {
      if (offers.includes(offer)) offers.splice(offers.indexOf(offer), 1);
    };
    const press = (event: KeyboardEvent) => {
      const { key, ctrlKey, metaKey, shiftKey, altKey, defaultPrevented } = event;
      const isUndo = key.toLowerCase() === 'z' && (ctrlKey || metaKey) && !shiftKey && !altKey;
      if (!isUndo || defaultPrevented || offers.at(-1) !== offer || isInText()) return;
      event.preventDefault();
      withdraw();
      onUndo();
    };
    offers.push(offer);
    window.addEventListener('keydown', press);
    return () => {
      withdraw();
      window.removeEventListener('keydown', press);
    };
  }, []);
}
