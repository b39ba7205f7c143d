import { foldText } from '#core/lib/foldText.ts';
import type { Asked } from './askedFor.ts';

/**
 * Whether what is typed asks for the `first` suggestion, so that Enter takes it. Else Enter sends the message, and a
 * suggestion is taken once an arrow key has led to it: "Great :D", "Here is the list:" and "Thanks @all" are meant as they are.
 */
export function isMeant({ typed, query }: Asked, first: { readonly name: string }): boolean {
  if (typed.startsWith(':')) return /\p{L}[\p{L}\p{N}]/u.test(query);
  return typed.startsWith('@') && beginsWord(first.name, query) && foldText(first.name) !== foldText(query);
}

/** Whether a word of the name begins with the typed letters. */
export function beginsWord(name: string, typed: string): boolean {
  const sought = foldText(typed);
  return (
    sought !== '' &&
    foldText(name)
      .split(/[^\p{L}\p{M}\p{N}]+/u)
      .some((word) => word.startsWith(sought))
  );
}
