/*
 * Checks, mostly as tables, the pure functions behind the list of logins: grouping with a search,
 * sharing groups out to columns, and masking user names.
 */
import { expect, test } from 'vitest';
import { groupItems, toColumns } from './groupItems.ts';
import { maskUsername } from './maskUsername.ts';
import type { LegacyItem } from './openLegacyItems.ts';

/**
 * The project's name serves as the vault's id, too, so one name makes one group unless `fields`
 * says otherwise.
 */
const item = (id: string, project_name: string, fields: Partial<LegacyItem> = {}): LegacyItem => ({
  id,
  vault_id: project_name,
  project_name,
  resource_name: null,
  is_personal: false,
  label: 'Login',
  username: null,
  password: null,
  url: null,
  ...fields,
});

// "secret" finds nothing because passwords are not searched. "Shop" and "shop" stand apart, with
// "Trail" between them, as names are compared with capitals first.
test.each([
  ['', 'Shop: 1 3 | Trail: 2 4 | shop: 5'],
  ['TRAIL', 'Trail: 2 4'],
  ['staging', 'Shop: 1 | Trail: 4'],
  ['河', 'shop: 5'],
  ['secret', ''],
])('the search "%s" keeps, by project: %s', (search, found) => {
  const items = [
    item('1', 'Shop', { url: 'https://staging.example' }),
    item('2', 'Trail', { password: 'secret' }),
    item('3', 'Shop'),
    item('4', 'Trail', { resource_name: 'Staging site' }),
    item('5', 'shop', { username: '黄河' }),
  ];
  const groups = groupItems(items, search).map(
    ({ name, items: kept }) => `${name}: ${kept.map(({ id }) => id).join(' ')}`,
  );
  expect(groups.join(' | ')).toBe(found);
});

// Equal names compare as 0 and the sort is stable, so "a" stays before "b".
test('two projects of one name are two groups, side by side', () => {
  const items = [item('1', 'Website', { vault_id: 'a' }), item('2', 'Shop'), item('3', 'Website', { vault_id: 'b' })];
  expect(groupItems(items, '').map(({ vaultId }) => vaultId)).toEqual(['Shop', 'a', 'b']);
});

// Each head counts as a row: 3, 2 and 3 logins are 4, 3 and 4 rows. Breaking after one group gives
// 4 and 7, after two 7 and 4; on such a tie the first column takes the group.
test.each([
  [[], [[], []]],
  [[5], [[5], []]],
  [
    [3, 2, 3],
    [[3, 2], [3]],
  ],
  [
    [9, 1, 1],
    [[9], [1, 1]],
  ],
  [
    [1, 1, 9],
    [[1, 1], [9]],
  ],
])('projects of %j logins stand in the columns %j', (sizes, columns) => {
  const groups = sizes.map((size, at) => ({
    vaultId: `${at}`,
    name: `${at}`,
    items: Array.from({ length: size }, (_, id) => item(`${id}`, `${at}`)),
  }));
  expect(toColumns(groups).map((column) => column.map(({ items }) => items.length))).toEqual(columns);
});

// Up to three letters are hidden altogether. Beyond that two are shown, and the stars stop at
// eight, so a long name does not give away its length.
test.each([
  ['', ''],
  ['abc', '***'],
  ['黄河水', '***'],
  ['anna', 'an**'],
  ['studio@northlight.ex', 'st********'],
])('the user name "%s" is masked as "%s"', (username, masked) => expect(maskUsername(username)).toBe(masked));
