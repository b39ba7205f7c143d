/*
 * Checks a move in the backlog in two tables: which tasks change places, and which priority the
 * moved one takes over. Short texts become tasks, moveInBacklog works out the move, and withMove
 * with inBacklogOrder shows the list that results.
 */
import { expect, test } from 'vitest';
import { sampleTask } from '#testing/samples/task.ts';
import { TASK_PRIORITIES } from '../lib/priorities.ts';
import type { TaskPriority } from '../records/task.ts';
import { inBacklogOrder, moveInBacklog, withMove } from './moveInBacklog.ts';

/** "high 3": its priority and its place; the letters are the ids. */
const backlog = (...tasks: readonly string[]) =>
  tasks.map((text, at) => {
    const [priority, place] = text.split(' ');
    // "high" alone has no second part: it gets null, as a task that nobody has sorted, where
    // `Number(undefined)` would give NaN.
    const sort_order = place === undefined ? null : Number(place);
    return sampleTask({
      id: 'abcdef'[at]!,
      priority: TASK_PRIORITIES.find(({ value }) => value === priority)!.value,
      sort_order,
    });
  });

test.each([
  ['down, among places with gaps', backlog('low 2', 'low 5', 'low 9', 'low 12'), 0, 2, 'bca', 'bcad'],
  ['up', backlog('low 2', 'low 5', 'low 9', 'low 12'), 3, 1, 'dbc', 'adbc'],
  ['where nobody has sorted yet', backlog('high', 'high', 'low', 'low'), 1, 0, 'ba', 'bacd'],
  ['from those without a place', backlog('high', 'high', 'high 4', 'high 7'), 0, 2, 'bca', 'bcad'],
])('a task moves %s: only those in between change places', (_, shown, from, to, order, after) => {
  const move = moveInBacklog(shown, from, to)!;
  expect(move.order.join('')).toBe(order);
  // withMove leaves the rows where they are and changes only their fields, so the new order shows
  // after sorting.
  const ids = inBacklogOrder(withMove(shown, move)).map(({ id }) => id);
  expect(ids.join('')).toBe(after);
});

// The neighbour above decides, or the one below at the top: moving c from 2 to 0 gives c, a, b,
// and a's "urgent" passes on.
test.each<[string, readonly string[], number, number, TaskPriority | undefined]>([
  ['below a higher one', ['high 1', 'low 2', 'low 3'], 2, 1, 'high'],
  ['to the top', ['urgent 1', 'low 2', 'low 3'], 2, 0, 'urgent'],
  ['below one that is on hold', ['hold 1', 'low 2', 'high 3'], 2, 1, undefined],
  ['below a new one', ['new 1', 'low 2', 'low 3'], 2, 1, undefined],
  ['below one of its own', ['high 1', 'low 2', 'high 3'], 2, 1, undefined],
])('priority of a task that is moved %s', (_, tasks, from, to, priority) => {
  expect(moveInBacklog(backlog(...tasks), from, to)?.priority).toBe(priority);
});
