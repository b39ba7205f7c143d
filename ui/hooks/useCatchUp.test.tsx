/*
 * Plays a person who leaves the window and returns, and counts how often the hook calls back. Each
 * row sets the minutes away, what is known of the list's age and whether the socket is connected.
 * A return is skipped only for a connected list younger than ten minutes; coming online calls back
 * in every row.
 */
import { renderHook } from '@testing-library/react';
import type { Socket } from 'socket.io-client';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { SocketContext } from '#core/realtime/useSocket.ts';
import { useCatchUp } from './useCatchUp.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test.each([
  ['a list that was loaded a while ago', 9, { lastLoad: 1 }, true, 0],
  ['one that was loaded ten minutes ago', 10, { lastLoad: 1 }, true, 1],
  ['one that could not be loaded', 1, { lastLoad: undefined }, true, 1],
  ['one that was loaded long before it was shown', 1, { sinceLoad: () => 9.5 * 60_000 }, true, 0],
  ['one that was loaded too long before', 1, { sinceLoad: () => 10 * 60_000 }, true, 1],
  ['one that no events keep current', 1, { lastLoad: 1 }, false, 1],
  ['a short list', 1, {}, true, 1],
])('who returns to %s after %i minutes', (_, minutes, options, connected, calls) => {
  const socket = { connected, on() {}, off() {}, io: { engine: { writeBuffer: [], off() {} } } } as unknown as Socket;
  const callback = vi.fn();
  renderHook(() => useCatchUp(callback, options), {
    wrapper: ({ children }) => <SocketContext value={socket}>{children}</SocketContext>,
  });
  window.dispatchEvent(new Event('blur'));
  // Even one minute exceeds the 30 seconds that count as a return, so the list's age and the
  // connection decide. A `sinceLoad` row gives a fixed age that this doesn't advance: 9.5 minutes
  // stays fresh, exactly 10 doesn't.
  vi.advanceTimersByTime(minutes * 60_000);
  window.dispatchEvent(new Event('focus'));
  expect(callback).toHaveBeenCalledTimes(calls);
  window.dispatchEvent(new Event('online')); // events may have been missed
  expect(callback).toHaveBeenCalledTimes(calls + 1);
});
