/*
 * Checks which rule wins when a task is given its section, hold before the priority `new` and that
 * before the status, and how an earlier placement is carried on.
 */
import { expect, test } from 'vitest';
import { sampleTask } from '#testing/samples/task.ts';
import { assignTaskSections, sectionOf } from './taskSections.ts';

test.each([
  ['hold', 'new', 'hold'],
  ['open', 'new', 'new'],
  ['open', 'regular', 'notStarted'],
  ['need-estimate', 'high', 'notStarted'],
  ['estimated', 'low', 'notStarted'],
  ['turned-in', 'regular', 'inProgress'],
  ['a status of the company', '', 'inProgress'],
] as const)('%s with priority "%s" stands under %s', (status, priority, section) => {
  expect(sectionOf({ status, priority })).toBe(section);
});

test('a task keeps its section until the list is placed anew', () => {
  const task = sampleTask({ id: 'a', status: 'open', priority: 'regular' });
  const held = { ...task, status: 'hold' };
  const placed = assignTaskSections([task]);
  // `placed` has a under notStarted, so its new status doesn't count; b isn't in there and goes by
  // its status.
  expect([...assignTaskSections([held, { ...held, id: 'b' }], placed)]).toEqual([
    ['a', 'notStarted'],
    ['b', 'hold'],
  ]);
  expect(assignTaskSections([held]).get('a')).toBe('hold');
});
