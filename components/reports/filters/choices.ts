import type { Id } from '#core/lib/sameId.ts';

/** Among chosen ids it stands for every client, project or person. */
export const ALL = '0';

/**
 * What is chosen after a click on an entry: it alone, or, `isAdding` to the others, with it put in or taken out.
 * `ALL` is only ever chosen alone.
 */
export function chooseEntry(chosen: readonly string[], id: Id, isAdding: boolean): readonly string[] {
  const entry = String(id);
  const isChosen = chosen.includes(entry);
  if (entry === ALL) return isChosen ? [] : [ALL];
  if (!isAdding) return [entry];
  return isChosen ? chosen.filter((other) => other !== entry) : [...chosen.filter((other) => other !== ALL), entry];
}
