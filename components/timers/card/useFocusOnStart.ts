import { type RefObject, useLayoutEffect, useRef } from 'react';
import { useSelect } from '#core/store/useAppContext.ts';
import { hasScreenKeyboard } from '#ui/keyboard/hasScreenKeyboard.ts';
import { takeCaret } from '../start/typeAhead.ts';

/** Who starts a timer writes next what it is for; whoever has begun already goes on in its note. */
export function useFocusOnStart(note: RefObject<HTMLTextAreaElement | null>, isRunning: boolean): void {
  const isStarting = useSelect('isTimerStarting', (is) => is);
  const isNew = useRef(false);
  useLayoutEffect(() => void (isNew.current = isRunning), [isRunning]);
  useLayoutEffect(() => {
    if (isStarting || !isNew.current) return;
    isNew.current = false;
    const field = note.current!;
    const lettersBehind = takeCaret();
    if (lettersBehind === undefined) {
      if (mayTakeFocus(field)) field.focus();
      return;
    }
    field.focus();
    const caret = field.value.length - lettersBehind;
    field.setSelectionRange(caret, caret);
  }, [note, isRunning, isStarting]);
}

function mayTakeFocus(field: HTMLElement): boolean {
  if (hasScreenKeyboard()) return false;
  // Timers also start in other windows, while somebody writes something else in this one.
  const active = document.activeElement;
  const dialog = active?.closest('[aria-modal="true"]');
  const isTyping = active?.matches('input, textarea, select, [contenteditable="true"]');
  return !isTyping && (!dialog || dialog.contains(field));
}
