/*
 * Both reports must tell an empty answer from a missing one: a zero count or an empty list
 * succeeds, while neither of them has to fail.
 */
import { expect, test, vi } from 'vitest';
import { getPastDue, getPipeline } from './finances.ts';

test.each([
  ['only says that there is none', { count: 0, clients_count: 0, contracts_count: 0 }, true],
  ['only has its list', { rows: [], clients: [] }, true],
  ['has neither, and must not look as if nobody owed anything', {}, false],
])('an answer that %s', async (_, sent, success) => {
  vi.stubGlobal('fetch', async () => Response.json({ success: true, ...sent }));
  expect([(await getPastDue()).success, (await getPipeline()).success]).toEqual([success, success]);
});
