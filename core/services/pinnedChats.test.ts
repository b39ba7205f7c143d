/*
 * Counts the calls of a mocked `get` under fake timers to show when pins are asked for again. The
 * cache outlives each step, so their order matters.
 */
import { expect, test, vi } from 'vitest';
import { Requests } from '../api/Requests.ts';
import { getPinnedChats, invalidatePinnedChatsCache, toggleChatPin } from './pinnedChats.ts';

test('pins are kept for ten seconds, a refusal too, and asked for anew once one may have changed', async () => {
  vi.useFakeTimers();
  const get = vi.spyOn(Requests.prototype, 'get').mockResolvedValue({ success: false, status: 500 });
  vi.spyOn(Requests.prototype, 'post').mockResolvedValue({ success: false });
  // Clearing first leaves only what `change` and the read after it requested: 0 means the cache
  // answered.
  const requestsAfter = async (change: () => unknown) => {
    get.mockClear();
    await change();
    await getPinnedChats();
    return get.mock.calls.length;
  };
  await getPinnedChats();
  expect(await requestsAfter(() => vi.advanceTimersByTime(9_999))).toBe(0);
  // 9,999 + 1 = 10,000 ms after the first read, the kept refusal no longer serves.
  expect(await requestsAfter(() => vi.advanceTimersByTime(1))).toBe(1);
  expect(await requestsAfter(() => toggleChatPin('task', 'a'))).toBe(1);
  expect(await requestsAfter(invalidatePinnedChatsCache)).toBe(1);
});
