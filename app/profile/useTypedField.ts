import { useState } from 'react';
import { useKeptField } from '#ui/forms/useKeptField.ts';

/** What somebody has typed in a field. */
export interface Typed {
  readonly text: string;
  /** What it may replace: what stood there as it was begun, and what the person has sent or read since. */
  readonly over: readonly string[];
}

export type TypedField = ReturnType<typeof useTypedField>;

/** A field of a form that stays open. While nobody has touched it, it follows what is stored. */
export function useTypedField(label: string, stored: string) {
  const field = useKeptField(label, stored);
  const { text, from } = field;
  /** What the server may say by now. */
  const [read, setRead] = useState<readonly string[]>([]);
  if (from === undefined && read.length > 0) setRead([]);
  return {
    ...field,
    /** None unless it differs from what is stored. */
    typed: from === undefined ? undefined : ({ text, over: [from, ...read] } satisfies Typed),
    /** The server may say this by now. */
    mayReplace: (theirs: string) => setRead((now) => [...now, theirs]),
  };
}

/** Whether somebody else has made something new of it since it was begun here. */
export const isContested = (typed: Typed | undefined, newest: string): boolean =>
  typed !== undefined && newest !== typed.text && !typed.over.includes(newest);
