/*
 * Checks an arrow key's step over three rows drawn 40 pixels apart, with a stub of the drag
 * context that has just what the getter reads.
 */
import { expect, test } from 'vitest';
import { stepToRow } from './stepToRow.ts';

const ROWS = ['a', 'b', 'c'];

const rowOf = (id: string) => ({
  node: { current: { getBoundingClientRect: () => ({ top: ROWS.indexOf(id) * 40 }) } },
});

test.each([
  ['ArrowDown', 0, 40],
  ['ArrowUp', 1, 0],
  ['ArrowDown', 2, undefined],
  ['ArrowUp', 0, undefined],
])('%s at place %i leads to the height %s', (code, index, y) => {
  const over = { data: { current: { sortable: { items: ROWS, index } } } };
  // Past either end `items[index + step]` is undefined, as at 2 + 1 or 0 - 1; no row is found
  // then, and the getter gives no coordinates.
  const droppableContainers = { get: (id?: string) => (id ? rowOf(id) : undefined) };
  const now = { active: 'b', currentCoordinates: { x: 8, y: 0 }, context: { over, droppableContainers } };
  const event = new KeyboardEvent('keydown', { code });
  expect(stepToRow(event, now as unknown as Parameters<typeof stepToRow>[1])).toEqual(
    y === undefined ? y : { x: 8, y },
  );
});
