/*
 * Feeds the readers raw values as a server may send them, and checks what is read, which paths are
 * reported missing, and whether a bad value costs a field, a row or the whole answer. Most tests
 * share one row reader and one good row, trying that reader in a list, in an answer and by itself.
 */
import { expect, test, vi } from 'vitest';
import {
  amount,
  answer,
  byKey,
  day,
  list,
  maybe,
  neededFlag,
  neededNumber,
  record,
  text,
  wholeList,
  withoutStandIns,
} from './record.ts';

interface Row {
  readonly id: number;
  readonly title: string;
  readonly seconds: number;
  readonly is_paid: boolean;
  readonly rate: number | null;
  readonly note: string | null;
  readonly due_date?: string | null;
  readonly client: { readonly id: number; readonly name: string } | null;
  readonly by_month?: Readonly<Record<string, number | null>>;
}

/**
 * `rate` is a bare `amount`, so its absence is reported although null stands in. The fields with
 * optional readers may be absent unreported.
 */
const row = record<Row>({
  id: neededNumber,
  title: '',
  seconds: 0,
  is_paid: false,
  rate: amount,
  note: text,
  due_date: day,
  client: maybe(record<NonNullable<Row['client']>>({ id: neededNumber, name: '' })),
  by_month: maybe(byKey(amount)),
});
const page = answer<{ rows: readonly Row[]; row: Row; count: number; total?: number | null }>({
  rows: list(row),
  row,
  count: 0,
  total: maybe(amount),
});

const sent = { id: 7, title: 'Plan', seconds: 60, is_paid: true, rate: 90, note: null, client: null };

test.each([
  ['decimal text and 1 for yes', { ...sent, id: '7', seconds: '60', is_paid: 1, rate: '90.00' }, sent, []],
  ['yes as a word', { ...sent, is_paid: 'true' }, sent, []],
  ['a text that is no number', { ...sent, rate: 'none' }, { ...sent, rate: null }, []],
  ['values of another kind', { ...sent, title: { a: 1 }, note: [] }, { ...sent, title: '' }, ['rows.title']],
  ['a number for a text', { ...sent, title: 7, note: 7 }, { ...sent, title: '7', note: '7' }, []],
  ['a day with its time', { ...sent, due_date: '2026-03-01 00:00:00' }, { ...sent, due_date: '2026-03-01' }, []],
  ['an empty day', { ...sent, due_date: '0000-00-00 00:00:00' }, { ...sent, due_date: null }, []],
  ['amounts by month', { ...sent, by_month: { '2026-03': '1.5' } }, { ...sent, by_month: { '2026-03': 1.5 } }, []],
  ['no months, as an empty list', { ...sent, by_month: [] }, { ...sent, by_month: {} }, []],
  ['a client without its id', { ...sent, client: { name: 'A' } }, { ...sent, client: null }, ['rows.client.id']],
  [
    'nothing but the id',
    { id: 7 },
    { id: 7, title: '', seconds: 0, is_paid: false, rate: null },
    ['rows.title', 'rows.seconds', 'rows.is_paid', 'rows.rate'],
  ],
  ['no id', { title: 'Plan' }, undefined, ['rows.id']],
  ['no record', 'gateway', undefined, []],
])('a row with %s', (_, given, expected, missing) => {
  const report = vi.fn<(field: string) => void>();
  // The good row comes second, to show that a bad one doesn't cost its neighbour.
  const rows = list(row).read([given, sent], report, 'rows')!;
  expect(rows.map(withoutSymbols)).toEqual(expected ? [expected, sent] : [sent]);
  expect(report.mock.calls.flat()).toEqual(missing);
});

test.each([
  [
    { rows: null, row: sent, count: 2 },
    { rows: [], row: sent, count: 2, total: null },
  ],
  [
    { rows: { 1: sent }, row: sent, total: '5' },
    { rows: [sent], row: sent, count: 0, total: 5 },
  ],
  [{ row: sent }, undefined],
  [{ rows: [], row: null }, undefined],
  [{ rows: [], row: {} }, undefined],
])('an answer with %j', (given, expected) => {
  const read = page.read(given, () => {}, '');
  expect(read && withoutSymbols(read)).toEqual(expected);
});

test('a list that is saved whole is none without one of its rows', () => {
  const read = (rows: unknown) => wholeList(row).read(rows, () => {}, '');
  // One of two rows is unusable, so lengths 1 and 2 differ and nothing is returned.
  expect([read([sent, { title: 'Plan' }]), read([sent])?.length, read(null)]).toEqual([undefined, 1, undefined]);
});

test('a field follows from another, and a record without any may come as an empty list', () => {
  interface Named {
    readonly id: number;
    readonly user_id: number;
  }
  // Each id fills the other only where that is null or absent, so both inputs end as 4 and 4.
  const named = record<Named>({ id: neededNumber, user_id: 0 }, ({ id, user_id }) => ({ id: user_id, user_id: id }));
  expect([{ user_id: 4 }, { id: 4, user_id: null }].map((each) => named.read(each, () => {}, ''))).toEqual([
    { id: 4, user_id: 4 },
    { id: 4, user_id: 4 },
  ]);
  const settings = answer({ settings: record<{ readonly rate?: number | null }>({ rate: maybe(amount) }) });
  expect(settings.read({ settings: [] }, () => {}, '')).toMatchObject({ settings: { rate: null } });
});

test('what is needed may come as text, and "0" is a no', () => {
  const found = answer<{ count: number; can_delete: boolean }>({ count: neededNumber, can_delete: neededFlag });
  // '0' passes through `Number` first, as a non-empty text would count as true.
  expect(found.read({ count: '4', can_delete: '0' }, () => {}, '')).toEqual({ count: 4, can_delete: false });
  expect(found.read({ count: null, can_delete: true }, () => {}, '')).toBeUndefined();
});

test('neither the server nor a fuller row gets a stand-in', () => {
  const read = row.read({ id: 7, note: 'Typed' }, () => {}, '')!;
  expect(withoutStandIns({ ...read, title: 'New' })).toEqual({ id: 7, note: 'Typed', title: 'New' });
});

/**
 * `toEqual` compares symbol keys too; the trip through JSON drops them.
 */
const withoutSymbols = (value: object) => JSON.parse(JSON.stringify(value)) as unknown;
