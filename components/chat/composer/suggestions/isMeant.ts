import { beginsWord } from '#components/people/beginsWord.ts';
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
