/*
 * Checks when debounced calls run and with which argument, on a fake clock. The table covers the
 * options for one burst; the last test covers what happens to a waiting call across renderings, a
 * cancel, a new wait and the unmount.
 */
import { renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { DebounceOptions } from './debounce.ts';
import { useDebouncedCallback } from './useDebouncedCallback.ts';

// The clock starts at 0, so `Date.now()` in a run's record is the milliseconds since the first
// call of the burst.
beforeEach(() => void vi.useFakeTimers({ now: 0 }));
afterEach(() => void vi.useRealTimers());

interface Props {
  readonly run: (call: number) => void;
  readonly wait?: number;
  readonly options?: DebounceOptions;
}

const renderDebounced = (initialProps: Props) =>
  renderHook(({ run, wait, options }: Props) => useDebouncedCallback(run, wait, options), { initialProps });

test.each<[DebounceOptions | undefined, string]>([
  [undefined, '700: 5'],
  [{ leading: true }, '0: 1, 700: 5'],
  [{ leading: true, trailing: false }, '0: 1'],
  [{ maxWait: 350 }, '350: 4, 700: 5'],
])('five calls, 100 ms apart, with %o run at %s', (options, expected) => {
  const runs: string[] = [];
  const { result } = renderDebounced({ run: (call) => runs.push(`${Date.now()}: ${call}`), options });
  // Calls fall at 0, 100, 200, 300 and 400, so the default wait of 300 ends at 700 with call 5.
  // With a `maxWait` of 350, the run at 350 takes call 4, the newest by then.
  for (let call = 1; call <= 5; call++) {
    result.current(call);
    vi.advanceTimersByTime(100);
  }
  vi.advanceTimersByTime(1000);
  expect(runs.join(', ')).toBe(expected);
});

test('runs the callback of the latest rendering, and drops a waiting call when told to, for a new wait and at the end', () => {
  const [first, latest] = [vi.fn(), vi.fn()];
  const { result, rerender, unmount } = renderDebounced({ run: first });
  const debounced = result.current;
  debounced(1);
  // The new `leading` option is ignored, as only the first options count. Otherwise call 2 below
  // would run at once.
  rerender({ run: latest, options: { leading: true } });
  expect(result.current).toBe(debounced);
  vi.advanceTimersByTime(300);
  expect([first.mock.calls, latest.mock.calls]).toEqual([[], [[1]]]);

  debounced(2);
  debounced.cancel();
  debounced(3);
  // Another wait makes another function, and the old one's cleanup drops call 3. Call 4 waits in
  // the new one until the unmount drops it.
  rerender({ run: latest, wait: 200 });
  result.current(4);
  unmount();
  vi.runAllTimers();
  expect(latest.mock.calls).toEqual([[1]]);
});
