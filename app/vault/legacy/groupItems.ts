import type { LegacyItem } from './openLegacyItems.ts';

export interface ItemGroup {
  readonly vaultId: LegacyItem['vault_id'];
  /** Of the project. */
  readonly name: string;
  readonly items: readonly LegacyItem[];
}

/** The items in which a search occurs, by project. */
export function groupItems(items: readonly LegacyItem[], search: string): readonly ItemGroup[] {
  const sought = search.toLowerCase();
  const found = items.filter(({ label, username, project_name, url, resource_name }) =>
    [label, username, project_name, url, resource_name].some((text) => text?.toLowerCase().includes(sought)),
  );
  const groups = new Map<ItemGroup['vaultId'], LegacyItem[]>();
  for (const item of found) {
    const group = groups.get(item.vault_id);
    if (group) group.push(item);
    else groups.set(item.vault_id, [item]);
  }
  return [...groups]
    .map(([vaultId, ofVault]) => ({ vaultId, name: ofVault[0]!.project_name, items: ofVault }))
    .toSorted((one, other) => Number(one.name > other.name) - Number(one.name < other.name));
}

/** Two columns, read one after the other, that are as even in their number of rows as whole groups allow. */
export function toColumns(groups: readonly ItemGroup[]): readonly (readonly ItemGroup[])[] {
  const rowsOf = (some: readonly ItemGroup[]) => some.reduce((rows, { items }) => rows + 1 + items.length, 0);
  const all = rowsOf(groups);
  let first = 0;
  let end = 0;
  while (end < groups.length) {
    const next = first + rowsOf([groups[end]!]);
    if (end > 0 && Math.max(next, all - next) > Math.max(first, all - first)) break;
    first = next;
    end++;
  }
  return [groups.slice(0, end), groups.slice(end)];
}
