/*
 * Checks how one cache with a freshness of 1000 ms shares, keeps and forgets answers. Each test
 * gets a new cache, a fake clock and a loader whose answers count up from 1, so the number in an
 * answer tells which request it came from.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { ServiceResult } from '../records/result.ts';
import { clearPersonalState } from '../session/personalState.ts';
import { AnswerCache } from './AnswerCache.ts';

type Answer = ServiceResult<{ n: number }>;

const load = vi.fn<() => Promise<Answer>>();
let cache: AnswerCache<{ n: number }>;

beforeEach(() => {
  vi.useFakeTimers();
  cache = new AnswerCache(1000);
  let n = 0;
  load.mockReset().mockImplementation(async () => ({ success: true, n: ++n }));
  return () => void vi.useRealTimers();
});

test('callers share a request under way, then its answer while it is fresh', async () => {
  const first = cache.get(load);
  // `force` only passes over a kept answer: it still joins a request under way.
  expect(await cache.get(load, { force: true })).toBe(await first);
  vi.advanceTimersByTime(999);
  expect(await cache.get(load)).toBe(await first);
  // At 999 ms the answer still serves; at exactly 1000 ms it is stale.
  vi.advanceTimersByTime(1);
  expect(await cache.get(load)).toMatchObject({ n: 2 });
  expect(await cache.get(load, { force: true })).toMatchObject({ n: 3 });
  cache.drop();
  expect(await cache.get(load)).toMatchObject({ n: 4 });
  const seeded: Answer = { success: true, n: 9 };
  cache.seed(seeded);
  expect(await cache.get(load)).toBe(seeded);
});

// The last column counts the loads that two calls cause: 1 if the failure was kept, 2 if not.
test.each([
  ['a refusal', { success: false, status: 500 }, 1],
  ['a request without an answer', { success: false }, 2],
  ['a request that was given up', { success: false, aborted: true }, 2],
] satisfies [string, Answer, number][])('after %s', async (_, answer, requests) => {
  load.mockResolvedValue(answer);
  await cache.get(load);
  await cache.get(load);
  expect(load).toHaveBeenCalledTimes(requests);
});

test('nobody joins a request that its caller has given up', async () => {
  const caller = new AbortController();
  // This never settles, so a second caller that joined it would hang.
  load.mockReturnValueOnce(new Promise(() => {}));
  void cache.get(load, { signal: caller.signal });
  caller.abort();
  expect(await cache.get(load)).toMatchObject({ success: true });
});

test.each([
  ['the next person', clearPersonalState],
  ['who has just changed something', () => cache.drop()],
])('%s gets neither the kept answer nor the one under way', async (_who, forget) => {
  let answerLate = (_answer: Answer) => {};
  load.mockReturnValueOnce(new Promise((answer) => (answerLate = answer)));
  const former = cache.get(load);
  forget();
  expect(await cache.get(load)).toMatchObject({ n: 1 });
  // The late 99 must not replace the 1 that was kept meanwhile.
  answerLate({ success: true, n: 99 });
  await former;
  expect(await cache.get(load)).toMatchObject({ n: 1 });
});
