import { foldText } from '#core/lib/foldText.ts';
import { namesTime } from './askedMonth.ts';

interface Found<Row> {
  readonly row: Row;
  /** The question has all of its name. */
  readonly isWhole: boolean;
  /** Of the name, as far as the question has it. */
  readonly letters: number;
  /** The other words. Those of a name tell neither a month nor a topic: "June Bakery", "Team Nordic". */
  readonly rest: readonly string[];
}

const TITLES = /^(?:(?:the|an?|dr|mrs?|ms)\.?\s+|株式会社|有限会社)+(?=\S)/i;
/** Written without spaces between words. */
const UNSPACED = /[\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}]/u;

/** Words of many questions: alone they are a name only with a capital. */
const USUAL = new Set(
  (
    'a all an and are at best big bill business can cash client company cost do first for from get good great how i in ' +
    'income invoice is it last make me money month my net new next no not now of on one open our out over paid pay people ' +
    'profit project sales so spend still target team that the there this time to today top total two up we what who will ' +
    'work year you your'
  )
    .split(' ')
    .map(plain),
);
const BEFORE_TIME = /^(?:by|during|in|last|next|since|the|this|until|was)$/i;
const BEFORE_NAME = /^(?:did|does|has)$/i;

export const wordsOf = (text: string): readonly string[] =>
  text.match(/['’]\d\d(?!\d)|[\p{L}\p{M}\d]+(?:['’][\p{L}\p{M}]+)*/gu) ?? [];

/** "Boathouse" for "Boathouse's" and "boathouses". */
function plain(word: string): string {
  return foldText(word)
    .replace(/['’]?s$/, '')
    .replace(/['’]/g, '');
}

/** What the words of a question name: "The Boathouse", "Kestrel" for short. Of several it is the one that takes most of them. */
export function findNamed<Row extends { readonly name: string }>(
  words: readonly string[],
  rows: readonly Row[],
): Found<Row> | undefined {
  const asked = words.map(plain);
  let found: Found<Row> | undefined;
  for (const row of rows) {
    const name = wordsOf(row.name.replace(TITLES, '')).map(plain);
    for (const at of words.keys()) {
      const shared = sharedLetters(name, asked.slice(at));
      if (shared.length === 0) continue;
      const letters = shared.reduce((sum, count) => sum + count, 0);
      const isWhole = letters === name.join('').length;
      const isMore = !found || letters > found.letters || (letters === found.letters && isWhole && !found.isWhole);
      if (!isMore || (shared.length === 1 && !isMeant(words, at, isWhole))) continue;
      found = { row, isWhole, letters, rest: words.toSpliced(at, shared.length) };
    }
  }
  return found;
}

/** How many letters of each word of a name the question has, from its first word on. */
function sharedLetters(name: readonly string[], asked: readonly string[]): readonly number[] {
  const counts = name.map((word, place) => {
    const other = asked[place] ?? '';
    if (!UNSPACED.test(word)) return other === word ? word.length : 0;
    let count = word.length;
    while (count > 1 && !other.includes(word.slice(0, count))) count--;
    return count > 1 ? count : 0;
  });
  const end = counts.indexOf(0);
  return end < 0 ? counts : counts.slice(0, end);
}

/** Whether a single word is a name: "Bill" in "What does Bill owe?", not in "What can I bill?". A month is never a short one. */
function isMeant(words: readonly string[], at: number, isWhole: boolean): boolean {
  const word = plain(words[at]!);
  const before = words[at - 1] ?? '';
  const isTime = namesTime(word);
  if (isTime && (!isWhole || BEFORE_TIME.test(before))) return false;
  return (
    (!isTime && !USUAL.has(word)) ||
    (at > 0 && /^\p{Lu}\p{Ll}/u.test(words[at]!)) ||
    (isWhole && BEFORE_NAME.test(before))
  );
}
