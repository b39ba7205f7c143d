/*
 * Checks that a part whose deletion fails is tried again by itself and then forgotten. `fetch` is
 * stubbed and the timeouts are faked, so the wait takes no real time.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { startSession } from '#core/session/session.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { samplePayment } from '#testing/samples/invoice.ts';
import { MY_COMPANY_ID, sampleUserData } from '#testing/samples/person.ts';
import { appliedParts } from './appliedParts.ts';
import { takeBackParts } from './takeBackParts.ts';

afterEach(() => void vi.useRealTimers());

test('what a server in trouble keeps is taken back later on', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const statuses: number[] = [];
  vi.stubGlobal('fetch', async (_url: string, { method }: RequestInit = {}) => {
    // `deletePart` asks for the companies before it deletes: with another current company the part
    // would wait as "elsewhere", and no DELETE would be sent.
    if (method !== 'DELETE') return Response.json({ success: true, companies: [], current_company_id: MY_COMPANY_ID });
    // The first DELETE gets 500, each later one 200.
    const status = statuses.length === 0 ? 500 : 200;
    statuses.push(status);
    return Response.json({ success: status === 200 }, { status });
  });
  startSession(sampleUserData());
  await unsentTexts.whenRead();
  appliedParts.keep('7f31-c', samplePayment({ id: 7 }));
  await takeBackParts(['7f31-c']);
  expect(statuses).toEqual([500]);
  // As long as `RETRY_MS`, so exactly one retry falls due.
  await vi.advanceTimersByTimeAsync(20_000);
  expect(statuses).toEqual([500, 200]);
  expect(unsentTexts.now().size).toBe(0);
});
