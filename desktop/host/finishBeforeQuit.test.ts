/*
 * Quits a test platform twice and checks that the end waits for the work or its time limit, with
 * the work started only once.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createTestPlatform } from '#testing/testPlatform.ts';
import { finishBeforeQuit } from './finishBeforeQuit.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test.each([
  ['is done', async () => {}, 0],
  ['has failed', () => Promise.reject(new Error('Offline')), 0],
  ['has taken five seconds', () => new Promise<void>(() => {}), 5000],
])('ends when what is left to do %s', async (_name, work, ms) => {
  const { platform, state } = createTestPlatform();
  const finish = vi.fn<() => Promise<void>>(work);
  vi.spyOn(console, 'error').mockReturnValue();
  finishBeforeQuit(platform.app, finish);
  platform.app.quit();
  platform.app.quit(); // impatient
  expect(state.hasEnded).toBe(false);
  // Advancing by 0 still lets promises settle, enough for the first two cases; the third never
  // settles, so the limit's timer has to fire.
  await vi.advanceTimersByTimeAsync(ms);
  expect(state.hasEnded).toBe(true);
  expect(finish).toHaveBeenCalledOnce();
});
