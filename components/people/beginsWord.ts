import { foldText } from '#core/lib/foldText.ts';

/** Chinese names have no blank before the given name, by which colleagues are called. */
const toWords = (text: string) =>
  foldText(text)
    .replace(/(?=\p{sc=Han})/gu, ' ')
    .replace(/[^\p{L}\p{M}\p{N}]+/gu, ' ');

/** Whether what is typed is the beginning of a name, or of a later word in it. */
export function beginsWord(name: string, typed: string): boolean {
  const sought = toWords(typed).trimStart();
  return sought !== '' && ` ${toWords(name)}`.includes(` ${sought}`);
}
