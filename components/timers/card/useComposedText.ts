import { useState } from 'react';
import { mergeLines } from '#core/lib/mergeLines.ts';

/**
 * The text to show in a field whose text may change elsewhere. While an input method composes a word it is left alone,
 * since the letters so far would stay in it; what has changed meanwhile joins it when the word is done.
 */
export function useComposedText(text: string) {
  const [composing, setComposing] = useState<{ readonly before: string; readonly shown: string }>();
  return {
    shown: composing?.shown ?? text,
    isComposing: composing !== undefined,
    begin: () => setComposing({ before: text, shown: text }),
    change: (shown: string) => setComposing((composed) => composed && { ...composed, shown }),
    /** Answers the whole text, and where the caret belongs in it. */
    end({ value, selectionStart: caret }: HTMLTextAreaElement): readonly [text: string, caret: number] {
      setComposing(undefined);
      const before = composing?.before ?? text;
      if (text === before) return [value, caret];
      const joined = mergeLines(before.split('\n'), text.split('\n'), value.split('\n')).join('\n');
      const isInPlace = joined.startsWith(value.slice(0, caret));
      return [joined, isInPlace ? caret : caret + joined.length - value.length];
    },
  };
}
