import { listed } from '#core/lib/listed.ts';

/** How often the person has stashed, by the repository's name. */
export type Stashes = ReadonlyMap<string, number>;

/** Says where stashed changes are, and how they come back. */
export function stashedText(stashes: Stashes): string {
  const names = [...stashes.keys()];
  const where = `Stashed in ${listed(names)}.`;
  if ([...stashes.values()].some((times) => times > 1)) {
    return `${where} Each \`git stash pop\` there brings back one stash, the latest first.`;
  }
  return `${where} \`git stash pop\` ${names.length > 1 ? 'in each ' : ''}brings them back.`;
}
