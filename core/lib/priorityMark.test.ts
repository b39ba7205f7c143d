/*
 * Checks how a task's priority and due date together choose its mark, with the clock held still.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Task } from '#core/records/task.ts';
import { getPriorityMark } from './priorityMark.ts';

// Half an hour before midnight, days and hours differ: midnight of the 25th is 23.5 hours past but
// still today, and the 26th is tomorrow though 30 minutes away.
beforeEach(() => void vi.useFakeTimers({ now: new Date('2026-12-25T23:30:00') }));
afterEach(() => void vi.useRealTimers());

test.each<[Task['priority'], Task['due_date'], string]>([
  ['high', '2026-12-25 00:00:00', 'high'],
  ['regular', '2026-12-25 00:00:00', 'due-today'],
  ['low', '2026-12-26 00:00:00', 'urgent'],
  ['new', '2026-12-24 00:00:00', 'new'],
  ['hold', '2026-12-24 00:00:00', 'due'],
  ['active', '2026-12-27 00:00:00', 'active'],
  ['low', '0000-00-00 00:00:00', 'low'],
  ['', null, 'none'],
])('priority "%s", due %s: %s', (priority, due_date, mark) => {
  expect(getPriorityMark({ priority, due_date })).toBe(`priority-mark-${mark}`);
});
