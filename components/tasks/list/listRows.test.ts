/*
 * Checks how listRows flattens tasks or groups into rows, comparing each row as one line of text.
 */
import { expect, test } from 'vitest';
import { sampleTask } from '#testing/samples/task.ts';
import { listRows } from './listRows.ts';

const task = (id: string, parent_task_id: string | null = null) => sampleTask({ id, parent_task_id });
const all = [task('a'), task('a1', 'a'), task('a2', 'a'), task('a1x', 'a1'), task('b'), task('loop', 'loop')];
/**
 * Indents by two spaces per level and adds the row's lines. "10" for a1x means that the outer line
 * goes on, as a2 follows, and the inner one ends.
 */
const draw = (...[listed, unfolded]: [Parameters<typeof listRows>[0], readonly string[]]) =>
  listRows(listed, new Set(unfolded), all).map((row) =>
    'group' in row ? `# ${row.group}` : `${'  '.repeat(row.depth)}${row.task.id} ${row.lines}`.trimEnd(),
  );

// The third case guards against endless nesting: loop appears once more beneath itself, then
// stops.
test.each([
  [
    'sub-tasks follow unfolded ones, level by level',
    [all[0]!, all[4]!],
    ['a', 'a1', 'b'],
    ['a', '  a1 1', '    a1x 10', '  a2 0', 'b'],
  ],
  ['groups without tasks are left out', { Soon: [all[4]!], Never: [] }, [], ['# Soon', 'b']],
  ['a task that is its own parent ends', [all[5]!], ['loop'], ['loop', '  loop 0']],
  ['nothing', {}, [], []],
])('%s', (_, listed, unfolded, rows) => {
  expect(draw(listed, unfolded)).toEqual(rows);
});
