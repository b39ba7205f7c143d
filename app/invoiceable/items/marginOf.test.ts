import { expect, it } from 'vitest';
import { marginOf } from './marginOf.ts';

it.each([
  ['a thin one', 100, 85, { margin: 15, percent: 15, look: 'thin' }],
  ['a good one', 100, 70, { margin: 30, percent: 30, look: 'good' }],
  ['a fifth', 10, 8, { margin: 2, percent: 20, look: 'good' }],
  ['nothing for nothing', 0, 0, { margin: 0, percent: 0, look: 'good' }],
  ['a loss without revenue', 0, 12.5, { margin: -12.5, percent: 0, look: 'lost' }],
])('counts %s', (_, cost, expense, expected) => {
  expect(marginOf({ cost, linked_expense_id: 1 }, [{ id: 1, expense }])).toMatchObject(expected);
});

it('knows none without a linked cost, or while that is not there', () => {
  expect(marginOf({ cost: 5, linked_expense_id: null }, [])).toBeUndefined();
  expect(marginOf({ cost: 5, linked_expense_id: 2 }, [])).toBe('unknown');
});
