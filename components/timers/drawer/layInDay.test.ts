/*
 * Runs layInDay on small lists and compares the outcome by id and notes, as the notes tell which
 * copy of a timer was kept. Identity matters in these lists: a timer counts as unchanged only when
 * now and before hold the very same object, hence the shared records.
 */
import { expect, test } from 'vitest';
import type { Timer } from '#core/records/timer.ts';
import { layInDay } from './layInDay.ts';

const DAY = '2026-11-12';
const timer = (id: number, fields: Partial<Timer> = {}) =>
  ({ id, notes: 'old', status: 'paused', report_at: `${DAY} 12:00:00`, ...fields }) as Timer;
const notes = (timers: readonly Timer[]) => timers.map((one) => `${one.id} ${one.notes}`);

const same = timer(1);
const runs = timer(3, { status: 'running' });
const otherDay = timer(4, { report_at: '2026-11-10 12:00:00' });

test('the day is as the server has it; other days and what runs stay', () => {
  const known = [same, timer(2), runs, otherDay, timer(5)];
  // The copy of the first timer is equal but another object, so only the comparison by content
  // keeps the known one.
  const answer = [timer(5, { notes: 'new' }), timer(6), { ...same }];
  const laid = layInDay({ now: known, before: known }, DAY, answer);
  expect(notes(laid)).toEqual(['1 old', '3 old', '4 old', '5 new', '6 old']);
  expect(laid[0]).toBe(same); // no card is drawn again for it
});

test('what changed, came or went while the request ran is newer than its answer', () => {
  const changed = timer(1, { notes: 'typed' });
  const before = [same, timer(2), runs];
  // Against before, 1 is another object, 2 is gone and 7 is new, so the answer decides on none of
  // them.
  const now = [changed, runs, timer(7, { notes: 'pushed' })];
  const answer = [same, timer(2), runs];
  expect(notes(layInDay({ now, before }, DAY, answer))).toEqual(['1 typed', '3 old', '7 pushed']);
});
