/*
 * Checks the rules for payout rows as tables of cases: which rows can't be saved, how an edit is
 * laid over newer server addresses, and what counts as a change. Rows are written as short tuples
 * that rowsFrom turns into full ones, and the later tables start from the same two addresses in
 * FROM.
 */
import { expect, it } from 'vitest';
import { addressesIn, type Addresses, findRowErrors, isChanged, layOver, type PayoutRow } from './payoutRows.ts';

/** Written as [label on the server, label, address]. */
type Written = readonly [was: string | undefined, label: string, address: string];
/**
 * The position becomes the id, so the expected marks can be written as '0' and '1'. The key was is
 * left out where it is undefined, as in a row that was never saved.
 */
const rowsFrom = (written: readonly Written[]): PayoutRow[] =>
  written.map(([was, label, address], at) => ({ id: String(at), label, address, ...(was !== undefined && { was }) }));

// "Base " with a space at its end clashes with "Base", because labels are compared trimmed. Both
// rows are marked then, not just the later one.
it.each<[string, readonly Written[], readonly string[]]>([
  [
    'whole and empty rows',
    [
      ['Base', 'Base', '0xa'],
      [undefined, '', ' '],
    ],
    [],
  ],
  ['an address without a label', [[undefined, ' ', '0xa']], ['0']],
  ['a label without an address', [['Base', 'Base', '']], ['0']],
  [
    'a label used twice',
    [
      ['Base', 'Base', '0xa'],
      [undefined, 'Base ', '0xb'],
      [undefined, 'Polygon', '0xc'],
    ],
    ['0', '1'],
  ],
])('marks what cannot be saved: %s', (_, written, marked) => {
  // Keys that look like whole numbers come out in ascending order, so the marks have to be listed
  // that way.
  expect(Object.keys(findRowErrors(rowsFrom(written)))).toEqual(marked);
});

const FROM: Addresses = { Base: '0xa', Polygon: '0xb' };
const [BASE, POLYGON] = [
  ['Base', 'Base', '0xa'],
  ['Polygon', 'Polygon', '0xb'],
] as const satisfies Written[];

// In the conflict on Base, from has 0xa, the person typed 0xA1 and the server has 0xa2. The typed
// address stays to be saved, and the note names the other one.
it.each<[string, readonly Written[], now: Addresses, saved: Addresses, notes: readonly (string | RegExp)[]]>([
  [
    "adds to a colleague's new address",
    [BASE, POLYGON, [undefined, ' Solana ', ' 9c ']],
    { ...FROM, Ethereum: '0xe' },
    { ...FROM, Solana: '9c', Ethereum: '0xe' },
    [],
  ],
  [
    'changes one row, takes over another',
    [['Base', 'Base', '0xA1'], POLYGON],
    { Base: '0xa', Polygon: '0xb2' },
    { Base: '0xA1', Polygon: '0xb2' },
    [],
  ],
  ['renames a row', [['Base', 'Main', '0xa'], POLYGON], FROM, { Main: '0xa', Polygon: '0xb' }, []],
  ['removes a row, and so does a colleague', [], { Base: '0xa' }, {}, []],
  ['finds its own change there after a lost answer', [['Base', 'Main', '0xa']], { Main: '0xa' }, { Main: '0xa' }, []],
  [
    'tells of a row that both have changed',
    [['Base', 'Base', '0xA1'], POLYGON],
    { ...FROM, Base: '0xa2' },
    { ...FROM, Base: '0xA1' },
    [/changed this to 0xa2/],
  ],
  [
    'tells of a changed row that is gone',
    [['Base', 'Base', '0xA1'], POLYGON],
    { Polygon: '0xb' },
    { ...FROM, Base: '0xA1' },
    [/removed this address/],
  ],
  [
    'brings a removed row back that has changed',
    [POLYGON],
    { ...FROM, Base: '0xa2' },
    { ...FROM, Base: '0xa2' },
    [/since you removed it/],
  ],
])('%s', (_, written, now, saved, notes) => {
  const laid = layOver({ from: FROM, rows: rowsFrom(written) }, now);
  // toEqual ignores the order of keys, so Solana may come before or after Ethereum.
  expect(addressesIn(laid.edited.rows)).toEqual(saved);
  // An empty list also asserts that there are no notes at all.
  expect(Object.values(laid.notes)).toEqual(notes.map((note) => expect.stringMatching(note)));
  // The second time the person knows.
  expect(layOver(laid.edited, now)).toEqual({ edited: { from: now, rows: laid.edited.rows }, notes: {} });
});

// In the last case the two Base rows collapse into one key, which leaves the same addresses as
// FROM. Only the count tells them apart: three written rows against two addresses.
it.each<[string, readonly Written[], boolean]>([
  ['an empty row', [BASE, POLYGON, [undefined, ' ', '']], false],
  ['half a row', [BASE, POLYGON, [undefined, 'Solana', '']], true],
  ['a removed row', [BASE], true],
  ['a row twice', [BASE, POLYGON, BASE], true],
])('counts as a change or not: %s', (_, rows, isOne) => {
  expect(isChanged({ from: FROM, rows: rowsFrom(rows) })).toBe(isOne);
});
