import { expect, test } from 'vitest';
import { backlogPlace, sortBacklog } from './backlog.ts';

const places = (...values: (number | null)[]) => values.map((sort_order, n) => ({ id: 'abcdefg'[n]!, sort_order }));

test.each([
  ['a list in which nothing was sorted yet', places(null, null, null, null, null, null), 'dbf', 'adcbef'],
  ['a list that people sorted before', places(-9, -7, -3, 0, 0, 0), 'fba', 'fbcdea'],
  ['the last one to the top', places(0, 1, 2), 'cab', 'cab'],
  ['names that are not in the list', places(0, 0, 0), 'xcya', 'cba'],
  ['the order that holds', places(null, null, 4), 'abc', 'abc'],
])('the named tasks are sorted among their own places: %s', (_, tasks, order, expected) => {
  const changed = sortBacklog(tasks, [...order]);
  const placed = tasks.map((task) => ({ ...task, sort_order: changed.get(task.id) ?? task.sort_order }));
  const shown = placed.toSorted((a, b) => backlogPlace(a) - backlogPlace(b)).map(({ id }) => id);
  expect(shown.join('')).toBe(expected);
});

test('tasks below the last moved one keep the order of their urgency', () => {
  expect([...sortBacklog(places(null, null, null, null), ['b', 'a'])]).toEqual([
    ['a', -1],
    ['b', -2],
  ]);
});
