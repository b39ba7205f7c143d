import { foldText } from '#core/lib/foldText.ts';

export interface NameMatch<Item> {
  readonly item: Item | null;
  readonly confidence: number;
}

/** Of a match that is no better than another one. */
export const ONE_OF_SEVERAL = 0.5;

const NONE = { item: null, confidence: 0 } as const;

/** How well a name in a file fits one of ours, from 0 to 1. */
export const scoreName = (written: string, name: string) => scoreFolded(fold(written), fold(name));

const fold = (name: string | null | undefined) =>
  foldText(name ?? '')
    .replace(/\s+/g, ' ')
    .trim();

function scoreFolded(written: string, name: string): number {
  if (written === '' || name === '') return 0;
  if (written === name) return 1;
  if (written.includes(name) || name.includes(written)) return 0.8;
  const [first = ''] = written.split(' ', 1);
  return first.length > 2 && name.startsWith(first) ? 0.7 : 0;
}

/**
 * Gives what finds the best of many for a name in a file; each name is looked for once. Of several that fit equally well
 * the first is taken, and its confidence says so.
 */
export function nameFinder<Item>(
  items: readonly Item[],
  namesOf: (item: Item) => readonly (string | null | undefined)[],
): (written: string | undefined) => NameMatch<Item> {
  const candidates = items.map((item) => ({ item, names: namesOf(item).map(fold) }));
  const known = new Map<string, NameMatch<Item>>();

  function find(written: string): NameMatch<Item> {
    let best: NameMatch<Item> = NONE;
    let isShared = false;
    for (const { item, names } of candidates) {
      const confidence = Math.max(...names.map((name) => scoreFolded(written, name)));
      if (confidence > best.confidence) [best, isShared] = [{ item, confidence }, false];
      else if (confidence > 0 && confidence === best.confidence) isShared = true;
    }
    return isShared ? { ...best, confidence: ONE_OF_SEVERAL } : best;
  }

  return (written) => {
    const name = fold(written);
    if (name === '') return NONE;
    const match = known.get(name) ?? find(name);
    known.set(name, match);
    return match;
  };
}
