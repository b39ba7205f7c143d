import { foldText } from '#core/lib/foldText.ts';

interface NameMatch<Item> {
  readonly item: Item | null;
  readonly confidence: number;
}

/** Of a match that is no better than another one. */
export const ONE_OF_SEVERAL = 0.5;
/** Of a match that lacks words of the file: "Ann Lee" may have left, and "Shop 2024" may be closed, when there are "Ann Moss" and "Shop". */
export const IN_PART = 0.6;

const NONE = { item: null, confidence: 0 } as const;

/** How well a name in a file fits one of ours, from 0 to 1. */
export const scoreName = (written: string, name: string) => scorer(fold(written))(fold(name));

const fold = (name: string | null | undefined) =>
  foldText(name ?? '')
    .replace(/\s+/g, ' ')
    .trim();

/** For a whole list of names. */
function scorer(written: string): (name: string) => number {
  const [first = ''] = written.split(' ', 1);
  const start = first.length > 2 ? first : undefined;
  return (name) => {
    if (written === '' || name === '') return 0;
    if (written === name) return 1;
    const isPart = written.length > name.length ? written.includes(name) : name.includes(written);
    if (isPart) return 0.8;
    return start && name.startsWith(start) ? 0.7 : 0;
  };
}

const wordsOf = (name: string) => ` ${(name.match(/[\p{L}\p{N}]+/gu) ?? []).join(' ')} `;

/**
 * Gives what finds the best of many for a name in a file; each name is looked for once. Of several that fit equally well
 * the first is taken. Its confidence says so, and whether it fits only in part.
 */
export function nameFinder<Item>(
  items: readonly Item[],
  namesOf: (item: Item) => readonly (string | null | undefined)[],
): (written: string | undefined) => NameMatch<Item> {
  const candidates = items.flatMap((item) => namesOf(item).map((name) => ({ item, name: fold(name) })));
  const known = new Map<string, NameMatch<Item>>();

  function find(written: string): NameMatch<Item> {
    const score = scorer(written);
    let best: NameMatch<Item> = NONE;
    let bestName = '';
    let isShared = false;
    for (const { item, name } of candidates) {
      const confidence = score(name);
      if (confidence > best.confidence) {
        best = { item, confidence };
        bestName = name;
        isShared = false;
      } else if (confidence > 0 && confidence === best.confidence && item !== best.item) isShared = true;
    }
    if (isShared) return { ...best, confidence: ONE_OF_SEVERAL };
    return best.item && !wordsOf(bestName).includes(wordsOf(written)) ? { ...best, confidence: IN_PART } : best;
  }

  return (written) => {
    const name = fold(written);
    if (name === '') return NONE;
    const match = known.get(name) ?? find(name);
    known.set(name, match);
    return match;
  };
}
