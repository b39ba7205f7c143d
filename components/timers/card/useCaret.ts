import { useLayoutEffect, useRef, type RefObject } from 'react';

/** Keeps the caret of a text field in its place. When a text changes without a key press, the browser moves it to the end. */
export function useCaret(field: RefObject<HTMLTextAreaElement | null>, text: string) {
  const shown = useRef(text);
  const caret = useRef(0);
  useLayoutEffect(() => {
    const { current: area } = field;
    const before = shown.current.slice(0, caret.current);
    // What came before the caret's line may begin as that does.
    const isBehindChange =
      !text.startsWith(before) || restOfLine(text, caret.current) !== restOfLine(shown.current, caret.current);
    if (isBehindChange) caret.current += text.length - shown.current.length;
    shown.current = text;
    if (!area || document.activeElement !== area || area.selectionStart === caret.current) return;
    area.setSelectionRange(caret.current, caret.current);
  }, [field, text]);
  return {
    /** The person has moved it. */
    follow: (at: number) => void (caret.current = at),
    /** The text that is about to be shown, and where the caret belongs in it. */
    expect(next: string, at: number): void {
      shown.current = next;
      caret.current = at;
    },
  };
}

/** Blanks at the end of a line come and go. */
const restOfLine = (text: string, caret: number) => text.slice(caret).split('\n', 1)[0]!.trimEnd();
