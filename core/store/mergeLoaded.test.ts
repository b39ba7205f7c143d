/*
 * Checks how mergeLoaded settles the rows before a request, those held now and those of its
 * answer.
 */
import { expect, test } from 'vitest';
import { mergeLoaded } from './mergeLoaded.ts';

interface Row {
  readonly id: number;
  readonly text: string;
  readonly day: string;
}
const row = (id: number, text = 'old', day = 'today'): Row => ({ id, text, day });
const texts = (rows: readonly Row[]) => rows.map(({ id, text }) => `${id} ${text}`);
const isOfToday = ({ day }: Row) => day === 'today';

test('what the answer covers is as the server has it, the rest stays', () => {
  const same = row(1);
  // Row 2 will go, because the answer covers today and lacks it; row 4 stays as one of yesterday.
  const known = [same, row(2), row(4, 'old', 'yesterday'), row(5)];
  const answer = [row(5, 'new'), row(6), { ...same }];
  const rows = mergeLoaded({ now: known, before: known }, answer, isOfToday);
  expect(texts(rows)).toEqual(['1 old', '4 old', '5 new', '6 old']);
  expect(rows[0]).toBe(same); // nothing is drawn again for it
});

test('what changed, came or went while the request ran is newer than its answer', () => {
  // Row 2 went while the request ran, so the answer must not bring it back; row 7 came meanwhile,
  // so its absence from the answer doesn't remove it.
  const [same, gone, stays] = [row(1), row(2), row(3)];
  const now = [row(1, 'typed'), stays, row(7, 'pushed')];
  const rows = mergeLoaded({ now, before: [same, gone, stays] }, [same, gone, stays], isOfToday);
  expect(texts(rows)).toEqual(['1 typed', '3 old', '7 pushed']);
});
