import { useEffect, useEffectEvent } from 'react';
import { isEditable } from '../keyboard/isEditable.ts';

/** One for each change that can be undone, the newest last. */
const offers: object[] = [];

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
      if (!isUndo || defaultPrevented || offers.at(-1) !== offer || isEditable(document.activeElement)) return;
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
