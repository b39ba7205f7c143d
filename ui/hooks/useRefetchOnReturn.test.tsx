/*
 * Plays sequences of hiding, showing, blurring and focusing with time between, and counts the
 * callbacks. One return may raise both a visibility and a focus event, in either order, and must
 * count once at most.
 */
import { renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { useRefetchOnReturn } from './useRefetchOnReturn.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const step = {
  hide: () => setVisibility('hidden'),
  show: () => setVisibility('visible'),
  blur: () => window.dispatchEvent(new Event('blur')),
  focus: () => window.dispatchEvent(new Event('focus')),
  '10s': () => vi.advanceTimersByTime(10_000),
  '30s': () => vi.advanceTimersByTime(30_000),
};

function setVisibility(state: DocumentVisibilityState): void {
  // The getter is replaced before the event is sent, because the hook reads `document.hidden`
  // while handling it.
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(state === 'hidden');
  document.dispatchEvent(new Event('visibilitychange'));
}

// In "blur 30s hide 10s show focus" the page was hidden too briefly, but the window was without
// focus for 40 seconds, so the focus makes the call.
test.each([
  ['hide 30s show', 1],
  ['hide 10s show', 0],
  ['blur 30s focus', 1],
  ['blur 10s focus', 0],
  ['blur hide 30s show focus', 1],
  ['blur hide 30s focus show', 1],
  ['blur 30s hide 10s show focus', 1],
  ['hide 10s show 30s show focus', 0],
])('%s: %i calls', (steps, calls) => {
  const callback = vi.fn();
  const { rerender } = renderHook(({ enabled }) => useRefetchOnReturn(callback, { enabled }), {
    initialProps: { enabled: true },
  });
  const run = () => {
    for (const name of steps.split(' ')) step[name as keyof typeof step]();
  };
  run();
  expect(callback).toHaveBeenCalledTimes(calls);
  // The same steps must add nothing once disabled, so the total stays as it was.
  rerender({ enabled: false });
  run();
  expect(callback).toHaveBeenCalledTimes(calls);
});
