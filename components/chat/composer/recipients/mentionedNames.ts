import { longestMentionName } from '#core/chat/longestMentionName.ts';

const WORD = '[\\p{L}\\p{M}\\p{N}_]+';
const MENTION = new RegExp(`(?<![\\p{L}\\p{M}\\p{N}._%+-])@(${WORD}(?:\\s${WORD})*)`, 'gu');

/** Who is mentioned in a text, in small letters. */
export function mentionedNames(text: string, people: readonly { readonly name: string }[]): readonly string[] {
  const names = Array.from(text.matchAll(MENTION), ([, words = '']) => {
    return longestMentionName(words, people) ?? words.split(/\s/, 1)[0]!;
  });
  return [...new Set(names.map((name) => name.toLowerCase()))];
}

/** The first name is enough, and so is its beginning while it is being typed. */
export function isMentioned(name: string, mentioned: readonly string[]): boolean {
  const own = name.toLowerCase();
  return mentioned.some((other) => own.startsWith(other) || other.startsWith(own));
}
