/*
 * Checks the number that stands for a task's urgency, and the sorting built on it. The clock
 * stands still on the morning of December 25, local time, so every due date is a fixed number of
 * days away. The date can only raise a priority, never lower it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { comparePriority, getNumericPriority, getPriorityOrder } from './taskOrder.ts';

beforeEach(() => {
  vi.useFakeTimers();
  vi.setSystemTime(new Date('2026-12-25T09:00:00'));
});
afterEach(() => void vi.useRealTimers());

test('priorities of older tasks count, unknown ones do not', () => {
  expect(['new', 'this week', 'constructor', '', null].map(getNumericPriority)).toEqual([8, 3, 0, 0, 0]);
});

test.each([
  ['low', '2026-12-24 17:00:00', 7],
  ['new', '2026-12-24 17:00:00', 8],
  ['low', '2026-12-25 00:00:00', 6],
  ['low', '2026-12-26 23:59:59', 5],
  ['high', '2026-12-26', 6],
  ['low', '2026-12-27', 2],
  ['low', '0000-00-00 00:00:00', 2],
  ['low', null, 2],
])('%s, due %s, has order %i', (priority, due_date, order) => {
  // Overdue gives 7, today 6 - 0 = 6 and tomorrow 6 - 1 = 5. The larger number wins, so an overdue
  // "new" keeps its 8.
  expect(getPriorityOrder({ priority, due_date })).toBe(order);
});

test('sorting puts the most urgent task first, then the earlier date, then the undated in their order', () => {
  const tasks = [
    { id: 'undated', priority: 'urgent', due_date: null },
    { id: 'undated too', priority: 'urgent', due_date: '' },
    { id: 'next year', priority: 'urgent', due_date: '2027-01-04 00:00:00' },
    { id: 'tomorrow', priority: 'urgent', due_date: '2026-12-26 00:00:00' },
    { id: 'tomorrow, not saved yet', priority: 'low', due_date: '2026-12-26' },
    { id: 'late', priority: 'low', due_date: '2026-12-24 17:00:00' },
  ];
  // All but the late one have order 5. The two due tomorrow tie in date too, as a missing time is
  // read as midnight, so the stable sort keeps them as listed.
  expect(tasks.toSorted(comparePriority).map(({ id }) => id)).toEqual([
    'late',
    'tomorrow',
    'tomorrow, not saved yet',
    'next year',
    'undated',
    'undated too',
  ]);
});
