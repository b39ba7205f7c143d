import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { TaskPriority } from '#core/records/task.ts';
import { priorityMark } from './priorityMark.ts';

beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 10, 12, 23, 30) }));
afterEach(() => void vi.useRealTimers());

const NO_DAY = '0000-00-00 00:00:00';

test.each<[TaskPriority | '', string | null, string]>([
  ['', null, 'none'],
  ['low', NO_DAY, 'low'],
  ['regular', '2026-11-14 00:00:00', 'regular'],
  ['low', '2026-11-13 00:00:00', 'urgent'],
  ['high', '2026-11-13 00:00:00', 'high'],
  ['regular', '2026-11-12 00:00:00', 'due-today'],
  ['high', '2026-11-12 00:00:00', 'high'],
  ['hold', '2026-11-11 00:00:00', 'due'],
  ['new', '2026-11-11 00:00:00', 'new'],
])('priority "%s", due %s: %s', (priority, due_date, mark) => {
  expect(priorityMark({ priority, due_date })).toBe(`priority-mark-${mark}`);
});
