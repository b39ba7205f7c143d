/*
 * Plays through a lost answer with mocked services: the first try stores a commitment but reports
 * failure, and the second, with changed text, must find and update that one instead of creating
 * another.
 */
import { expect, test, vi } from 'vitest';
import { sampleCommitment } from '#testing/samples/commitment.ts';
import type { Commitment } from '../records/planning.ts';
import { createCommitment, listCommitments, updateCommitment } from '../services/commitments.ts';
import { createAppStore } from '../store/createAppStore.ts';
import { createCommitmentOnce } from './createCommitmentOnce.ts';
import { listCommitment } from './openCommitments.ts';

vi.mock('../services/commitments.ts');

test('a commitment whose answer was lost is not made twice, and reads as at the last try', async () => {
  // Has the same description as the one about to be sent, so only an id above the latest known one
  // tells them apart.
  let commitments: readonly Commitment[] = [sampleCommitment({ id: 1, description: 'Call' })];
  const store = createAppStore();
  store.setItem('openCommitments', commitments);
  const stats = { done: 0, missed: 0, total: 0 };
  vi.mocked(listCommitments).mockImplementation(async () => {
    return { success: true, commitments, stats, current_page: 1, last_page: 1 };
  });
  // Stores the commitment before failing, as when only the answer is lost.
  vi.mocked(createCommitment).mockImplementation(async (fields) => {
    commitments = [sampleCommitment({ ...fields, id: 2 }), ...commitments];
    return { success: false };
  });
  vi.mocked(updateCommitment).mockImplementation(async (id, changes) => {
    return { success: true, commitment: sampleCommitment({ ...changes, id }) };
  });
  // Outlives each call of createCommitmentOnce, so it alone links the second try to the first.
  let kept: string | undefined;
  const sent = { now: () => kept, set: (text: string | undefined) => void (kept = text) };

  const write = (description: string) => createCommitmentOnce(store, { description }, sent);
  expect(await write('Call')).toMatchObject({ outcome: 'unknown' });
  // The store now knows id 2. The search still has to start from the latest id kept with the first
  // try, 1, or 2 > 2 would find nothing.
  store.setItem('openCommitments', commitments); // the page has been loaded anew
  const { answer } = await write('Call Ann');
  if (answer.success) listCommitment(store, answer.commitment);
  expect(store.now().openCommitments?.map(({ id, description }) => [id, description])).toEqual([
    [2, 'Call Ann'],
    [1, 'Call'],
  ]);
  expect(createCommitment).toHaveBeenCalledOnce();
  expect(kept).toBeUndefined();
});
