/*
 * Pins the sentence that findTimeLeft makes of a mocked list of timers, with the clock held still
 * so that a running timer has a known length.
 */
import { expect, test, vi } from 'vitest';
import { getInvoiceableTimers } from '#core/services/timerLists.ts';
import { sampleTimer } from '#testing/samples/timer.ts';
import { findTimeLeft } from './findTimeLeft.ts';

vi.mock('#core/services/timerLists.ts', () => ({ getInvoiceableTimers: vi.fn() }));

const timer = (duration: number, fields = {}) => sampleTimer({ task_id: 'a1', duration, ...fields });
const running = { status: 'running', restarted_at: '2026-11-12 09:00:00' };

// 3600 s and 4500 s make 8100 s, so 2:15. At 10:30 the timer started at 09:00 counts 1:30, so with
// 3600 s more it is 2:30. In the last case b1 hasn't moved, and 59 s stay under the minute from
// which time is mentioned.
test.each([
  [[timer(3600), timer(4500)], ['p1'], '2:15 h stay with the former project.'],
  [[timer(3600), timer(0, running)], ['p1'], '2:30 h stay with the former project, where a timer still runs.'],
  [[timer(3600, { ...running, is_billable: false })], ['p1'], 'A timer still runs at the former project.'],
  [[timer(36_000), timer(3600, { task_id: 'a2' })], ['p1', 'p2'], '11:00 h stay with the former projects.'],
  [[timer(3600, { task_id: 'b1' }), timer(59)], ['p1'], ''],
])('of %j at %j, the move of a1 and a2 says "%s"', async (timers, former, text) => {
  vi.useFakeTimers({ now: new Date('2026-11-12T10:30:00Z') });
  vi.mocked(getInvoiceableTimers).mockResolvedValue({ success: true, timers });
  expect(await findTimeLeft(new Set(['a1', 'a2']), new Set(former))).toBe(text);
  expect(getInvoiceableTimers).toHaveBeenLastCalledWith({ project: former, anytime: true, show_reviewed: 1 });
  vi.useRealTimers();
});
