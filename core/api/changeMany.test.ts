/*
 * Checks when `changeMany` stops sending: a refusal concerns its own part alone, while silence or
 * a changed session ends the whole run.
 */
import { expect, test, vi } from 'vitest';
import type { ServiceFailure } from '../records/result.ts';
import { changeMany } from './changeMany.ts';

/**
 * With 200 ids to a request, these make parts of 200, 200 and 50.
 */
const ids = Array.from({ length: 450 }, (_, at) => `a${at}`);

test.each<[number, string, ServiceFailure]>([
  [3, 'it is refused', { success: false, status: 422 }],
  [3, 'it is refused with HTTP 200', { success: false, status: 200 }],
  [1, 'it gets no answer', { success: false }],
  [1, 'somebody else has signed in', { success: false, signedOut: true }],
])('450 tasks: %i of three requests go out when after the first %s', async (sent, _, failure) => {
  const together = vi.fn(async () => failure);
  // Ids that were never sent count as refused too.
  expect((await changeMany(ids, { together, alone: vi.fn() })).size).toBe(ids.length);
  expect(together).toHaveBeenCalledTimes(sent);
});
