/*
 * Plays a server that first fails and later recovers, with a change of company in between, and
 * judges by the ids in the DELETE requests that reach the stubbed `fetch`.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { enterCompany, startSession } from '#core/session/session.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { samplePayment } from '#testing/samples/invoice.ts';
import { MY_COMPANY_ID, sampleUserData } from '#testing/samples/person.ts';
import { appliedParts } from './appliedParts.ts';
import { takeBackParts } from './takeBackLeftParts.ts';

afterEach(() => void vi.useRealTimers());

test('what a server in trouble keeps is taken back later on, but not in another company', async () => {
  // Only the timeouts are faked, so promises settle as usual while the wait for another try can be
  // skipped.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const deleted: string[] = [];
  let status = 500;
  // `status` is read at each request, so setting it to 200 further down is enough to let deletions
  // succeed.
  vi.stubGlobal('fetch', async (url: string, { method }: RequestInit = {}) => {
    if (method === 'DELETE') deleted.push(url.split('/').at(-1)!);
    return Response.json({ success: status === 200 }, { status });
  });
  const enter = (company_id: number) => enterCompany(sampleUserData({ companyUser: { company_id } }));
  startSession(sampleUserData());
  await unsentTexts.whenRead();
  appliedParts.keep('7f31-c', samplePayment({ id: 7 }));
  await takeBackParts(['7f31-c']);
  enter(102);
  await appliedParts.takeBackLeft(true, () => undefined);
  expect(deleted).toEqual(['7']);
  enter(MY_COMPANY_ID);
  status = 200;
  await vi.advanceTimersByTimeAsync(20_000);
  expect(deleted).toEqual(['7', '7']);
});
