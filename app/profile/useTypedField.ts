import { useState } from 'react';

/** What somebody has typed in a field. */
export interface Typed {
  readonly text: string;
  /** What it may replace: what stood there as it was begun, and what the person has sent or read since. */
  readonly over: readonly string[];
}

export type TypedField = ReturnType<typeof useTypedField>;

/** A field of a form that stays open. While nobody has touched it, it follows what is stored. */
export function useTypedField(stored: string) {
  const [typed, setTyped] = useState<Typed>();
  if (typed?.text === stored) setTyped(undefined);
  return {
    text: typed?.text ?? stored,
    /** None unless it differs from what is stored. */
    typed,
    type: (text: string) => setTyped((now) => ({ text, over: now?.over ?? [stored] })),
    /** The server may say this by now. */
    mayReplace: (theirs: string) => setTyped((now) => now && { ...now, over: [...now.over, theirs] }),
    forget: () => setTyped(undefined),
  };
}

/** Whether somebody else has made something new of it since it was begun here. */
export const isContested = (typed: Typed | undefined, newest: string): boolean =>
  typed !== undefined && newest !== typed.text && !typed.over.includes(newest);
