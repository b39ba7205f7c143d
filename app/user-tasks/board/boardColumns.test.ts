import { expect, test } from 'vitest';
import { DEFAULT_TASK_STATUSES } from '#core/lib/statuses.ts';
import type { Task } from '#core/records/task.ts';
import { sampleTask } from '#testing/samples/task.ts';
import { boardColumns } from './boardColumns.ts';

const task = (id: string, status: string, priority: Task['priority'] = 'regular') =>
  sampleTask({ id, status, priority, due_date: null });
const draw = (...args: Parameters<typeof boardColumns>) =>
  boardColumns(...args).map(({ title, cards }) => [title, ...cards.map(({ id }) => id)].join(' '));

test('each status has its column, the most urgent task first; a task without a status stands in the first', () => {
  const tasks = [task('a', 'estimated'), task('b', 'estimated', 'high'), task('c', 'own-step'), task('d', '')];
  const hidden = DEFAULT_TASK_STATUSES.map((row) => ({ ...row, visible: row.value !== 'hold' }));
  const all = ['TODO d', 'Estimated b a', 'Turned-In', 'In Progress', 'Completed'];
  expect(draw(tasks, hidden)).toEqual([...all, 'Own Step c']);
  expect(draw(tasks, [])).toEqual([...all, 'On Hold', 'Own Step c']);
});

test('a project with a workflow of its own has its columns, and those of tasks outside it', () => {
  const project = { status_list: 'completed , open,, in-progress ' };
  const tasks = [task('a', 'turned-in'), task('b', '')];
  expect(draw(tasks, DEFAULT_TASK_STATUSES, project)).toEqual(['Completed b', 'TODO', 'In Progress', 'Turned-In a']);
});
