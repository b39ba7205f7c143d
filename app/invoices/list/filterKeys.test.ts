/*
 * Reads filters from addresses through `FILTER_KEYS`, writes them back, and checks both the values
 * and the text. What a short address lacks is looked up in storage, so that is emptied before each
 * test.
 */
import { beforeEach, expect, test } from 'vitest';
import { readAddress, writeAddress } from '#ui/browse/addressKeys.ts';
import { FILTER_KEYS } from './filterKeys.ts';
import { type InvoiceListFilters, USUAL_FILTERS } from './invoiceFilters.ts';

/**
 * Stands in an address even when nothing was changed: `sort` and `order` are always named, and
 * `status` unless it is empty.
 */
const USUAL = 'status=open%2Csent&sort=created_at&order=desc';

/** What an address shows, and as what it stands there then. */
function open(given: string): readonly [InvoiceListFilters, string] {
  const query = new URLSearchParams(given);
  const filters = readAddress(FILTER_KEYS, query);
  // Writes into the same query that was read, so keys that are no filters, such as `id` and
  // `chat`, stay in it.
  writeAddress(FILTER_KEYS, query, filters);
  return [filters, String(query)];
}

beforeEach(() => {
  localStorage.clear();
  localStorage.setItem('theme', 'dark');
});

// Without an address of its own, a row expects the given one back unchanged. In the last row
// "late" is dropped, and "colour", "up", the empty comparison and month 13 fall back to the usual
// values.
test.each<[given: string, shown: Partial<InvoiceListFilters>, address: string | undefined]>([
  ['', {}, USUAL],
  ['years=2024,2025', {}, `years=2024%2C2025&${USUAL}`],
  [`id=1002&chat=open&${USUAL}`, {}, undefined],
  ['sort=total&order=asc', { status: [], sort: 'total', order: 'asc' }, undefined],
  [
    'tab=2025&status=paid%2Copen&sort=total&order=asc',
    { tab: '2025', status: ['paid', 'open'], sort: 'total', order: 'asc' },
    undefined,
  ],
  [
    `client=c7&${USUAL}&view=payments&search=10+4&amount=%241%2C000&compare=less&active=false&month=12`,
    { client: 'c7', view: 'payments', search: '10 4', amount: '$1,000', compare: 'less', active: false, month: 12 },
    undefined,
  ],
  [
    'status=late,paid&sort=colour&order=up&compare=&month=13',
    { status: ['paid'] },
    'status=paid&sort=created_at&order=desc',
  ],
])('the address "%s" is read, and names what isn\'t as usual', (given, shown, address = given) => {
  expect(open(given)).toEqual([{ ...USUAL_FILTERS, ...shown }, address]);
});

test('what a short address lacks comes from the last visit, but a whole one opens the same for everybody', () => {
  // `c7` is no JSON and is taken as it stands. The list `[]` turns into empty text and so into no
  // status, and `null` counts as nothing stored.
  const stored = {
    tab: '"2025"',
    status: '[]',
    client: 'c7',
    active: 'false',
    month: '3',
    sort: 'null',
    view: '"graph"',
  };
  for (const [name, text] of Object.entries(stored)) localStorage.setItem(`invoiceFilter_${name}`, text);
  const own = { ...USUAL_FILTERS, tab: '2025', status: [], client: 'c7', active: false, month: 3, view: 'graph' };
  expect(open('')[0]).toEqual(own);
  // Only what the address names replaces the stored value. The next one names both `sort` and
  // `order`, so storage is not asked at all.
  expect(open('status=paid')[0]).toEqual({ ...own, status: ['paid'] });
  expect(open(USUAL)[0]).toEqual(USUAL_FILTERS);
});
