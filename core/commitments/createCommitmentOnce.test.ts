import { expect, test, vi } from 'vitest';
import { sampleCommitment } from '#testing/samples/commitment.ts';
import type { Commitment } from '../records/planning.ts';
import { createCommitment, listCommitments, updateCommitment } from '../services/commitments.ts';
import { createAppStore } from '../store/createAppStore.ts';
import { createCommitmentOnce } from './createCommitmentOnce.ts';

vi.mock('../services/commitments.ts');

test('a commitment whose answer was lost is not made twice, and reads as at the last try', async () => {
  let commitments: readonly Commitment[] = [sampleCommitment({ id: 1, description: 'Call' })];
  const store = createAppStore();
  store.setItem('openCommitments', commitments);
  const stats = { done: 0, missed: 0, total: 0 };
  vi.mocked(listCommitments).mockImplementation(async () => {
    return { success: true, commitments, stats, current_page: 1, last_page: 1 };
  });
  vi.mocked(createCommitment).mockImplementation(async (fields) => {
    commitments = [sampleCommitment({ ...fields, id: 2 }), ...commitments];
    return { success: false };
  });
  vi.mocked(updateCommitment).mockImplementation(async (id, changes) => {
    return { success: true, commitment: sampleCommitment({ ...changes, id }) };
  });
  let kept: string | undefined;
  const sent = { now: () => kept, set: (text: string | undefined) => void (kept = text) };

  const write = (description: string) => createCommitmentOnce(store, { description }, sent);
  expect(await write('Call')).toMatchObject({ outcome: 'unknown' });
  expect(await write('Call Ann')).toMatchObject({ answer: { commitment: { id: 2, description: 'Call Ann' } } });
  expect(createCommitment).toHaveBeenCalledOnce();
  expect(kept).toBeUndefined();
});
