import { renderHook } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { followServer } from '#core/lib/clock.ts';
import { sendHeartbeat } from '#core/services/presence.ts';
import { useActivityHeartbeat } from './useActivityHeartbeat.ts';

vi.mock('#core/services/presence.ts', () => ({ sendHeartbeat: vi.fn() }));
afterEach(() => vi.useRealTimers());

test('tells of activity once a minute, and never from a hidden page', () => {
  vi.useFakeTimers();
  const visibility = vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('visible');
  const list = document.body.appendChild(document.createElement('div'));
  const beats = () => vi.mocked(sendHeartbeat).mock.calls.length;
  const { rerender, unmount } = renderHook(useActivityHeartbeat, { initialProps: true });
  expect(beats()).toBe(1);

  followServer(Date.now() - 3_600_000, 0); // the machine's clock turns out to be an hour fast
  vi.advanceTimersByTime(59_999);
  window.dispatchEvent(new Event('keydown'));
  expect(beats()).toBe(1);
  vi.advanceTimersByTime(1);
  list.dispatchEvent(new Event('scroll'));
  list.dispatchEvent(new Event('scroll'));
  expect(beats()).toBe(2);

  vi.advanceTimersByTime(60_000);
  visibility.mockReturnValue('hidden');
  window.dispatchEvent(new Event('focus'));
  expect(beats()).toBe(2);
  visibility.mockReturnValue('visible');
  document.dispatchEvent(new Event('visibilitychange'));
  expect(beats()).toBe(3);

  rerender(false); // out and in again
  rerender(true);
  expect(beats()).toBe(3);
  unmount();
  vi.advanceTimersByTime(60_000);
  window.dispatchEvent(new Event('keydown'));
  expect(beats()).toBe(3);
});
