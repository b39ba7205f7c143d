/*
 * Checks how a task's own work day is combined with the day plan. Plans are written as short texts
 * that `read` turns into records, and each case gives task x one own day and compares the whole
 * resulting plan.
 */
import { expect, test } from 'vitest';
import type { DayPlan } from '../records/planning.ts';
import { withOwnDays } from './withOwnDays.ts';

/** "Mon: a b, Tue: c". */
const read = (text: string): DayPlan =>
  Object.fromEntries(
    text.split(', ').map((day) => {
      const [name, ids = ''] = day.split(/: ?/);
      return [
        DAYS[name!]!,
        ids
          .split(' ')
          .filter(Boolean)
          .map((id) => ({ id })),
      ];
    }),
  );
/**
 * `read` may use this above its declaration because it is first called when the tests run.
 */
const DAYS: Readonly<Record<string, string>> = { Mon: '2026-11-09', Tue: '2026-11-10', Wed: '2026-11-11' };
const TODAY = DAYS['Tue']!;

// A place of x today or later in the plan wins over its own day; one on Monday, which has passed,
// gives way.
test.each([
  ['stands below what is planned', 'Tue: a b', 'Tue', 'Tue: a b x'],
  ['comes with a time', 'Tue: a', 'Tue 00:00:00', 'Tue: a x'],
  ['is coming, and has nothing else', 'Tue: a', 'Wed', 'Tue: a, Wed: x'],
  ['has passed', 'Mon: a, Tue: b', 'Mon', 'Mon: a x, Tue: b'],
  ['is the same as in the plan', 'Tue: x a', 'Tue', 'Tue: x a'],
  ['comes before its day in the plan', 'Tue: a, Wed: x', 'Tue', 'Tue: a, Wed: x'],
  ['comes after its day in the plan', 'Tue: x a', 'Wed', 'Tue: x a'],
  ['comes after a day in the plan that has passed', 'Mon: a x, Tue: b', 'Tue', 'Mon: a, Tue: b x'],
  ['is none', 'Mon: x', '', 'Mon: x'],
])('a task whose own day %s', (_, plan, ownDay, expected) => {
  // Only the leading name is replaced, so a time after it stays; an empty text becomes null.
  const next_work_day = ownDay.replace(/^\w+/, (name) => DAYS[name]!) || null;
  expect(withOwnDays(TODAY, read(plan), [{ task_id: 'x', next_work_day }])).toEqual(read(expected));
});
