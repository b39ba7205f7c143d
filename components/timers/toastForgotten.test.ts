/*
 * Calls `toastForgotten` with mocked toasts and the date held at noon of November 12, so that
 * `report_at` alone decides which timers are of an earlier day. Checked are who is told, what the
 * button does and how the text reads.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import type { Timer } from '#core/records/timer.ts';
import { sampleTimer } from '#testing/samples/timer.ts';
import { toastWarning, toastWithStep } from '#ui/toasts/toasts.ts';
import { toastForgotten } from './toastForgotten.ts';

vi.mock('#ui/toasts/toasts.ts', () => ({ toastWarning: vi.fn(), toastWithStep: vi.fn() }));

const started = sampleTimer({ id: 10, status: 'running' });
const forgotten = sampleTimer({ id: 8, status: 'running', report_at: '2026-11-11 12:00:00', duration: 60 });
/**
 * 55,200 seconds are 15 hours and 20 minutes, the 15:20 h of the text below.
 */
const ended = { ...forgotten, status: 'paused', duration: 55_200 };

beforeEach(() => {
  vi.clearAllMocks();
  vi.useFakeTimers({ now: new Date('2026-11-12T12:00:00'), toFake: ['Date'] });
  onTestFinished(() => void vi.useRealTimers());
});

// Each silent row changes one thing of the first. In the last, 60 seconds are no more than the
// page knew before, so this start did not end it.
test.each<[times: number, which: string, changed?: Partial<Timer>]>([
  [1, 'of yesterday'],
  [0, 'of today', { report_at: '2026-11-12 01:00:00' }],
  [0, 'of somebody else', { company_user_id: 2 }],
  [0, 'that was stopped long ago', { duration: 60 }],
])('tells %i times of a timer %s', (times, _which, changed) => {
  const edit = vi.fn();
  toastForgotten({ timer: started, timers: [{ ...ended, ...changed }] }, [forgotten], edit);
  expect(toastWithStep).toHaveBeenCalledTimes(times);
  // Presses the toast's button. Where no toast was shown, `lastCall` is undefined and `edit` stays
  // uncalled.
  vi.mocked(toastWithStep).mock.lastCall?.[2]();
  expect(edit.mock.calls).toEqual(Array(times).fill([8]));
});

test('names the company of a timer that has ended in another one', () => {
  // The second entry is of today and must be left out, so one warning is expected, not two.
  const elsewhere = [forgotten, { report_at: '2026-11-12 01:00:00' }].map(({ report_at }) => {
    return { company_name: 'Fjord & Fern', report_at, duration: 55_200 };
  });
  toastForgotten({ timer: started, ended_elsewhere: elsewhere }, [], vi.fn());
  const text = 'Your timer of Nov 11 at Fjord & Fern ran until now. It has 15:20 h.';
  expect(toastWarning).toHaveBeenCalledExactlyOnceWith(text, expect.anything());
});
