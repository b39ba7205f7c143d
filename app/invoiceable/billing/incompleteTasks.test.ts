import { expect, test } from 'vitest';
import { incompleteTasks } from './incompleteTasks.ts';

const time = (task_id: string, task_status: string, task_fixed_price: number | null = 480) => ({
  task_id,
  task_title: `Task ${task_id}`,
  task_status,
  task_fixed_price,
});

test.each([
  [[time('a', 'done'), time('b', 'open', null)], undefined],
  [
    [time('b', 'completed'), time('a', 'open', 90.5), time('b', 'completed')],
    '3 timer(s) belong to incomplete fixed-price task(s): "Task b" ($480), "Task a" ($90.5). Continue?',
  ],
])('%j asks: %s', (timers, question) => {
  expect(incompleteTasks(timers, (price) => `$${price}`)).toBe(question);
});
