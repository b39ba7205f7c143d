/*
 * Checks that a commitment taken away by `removeCommitment` can be brought back with the `undo`
 * that it returns. Both service modules are mocked, and the mocks share `commitments`, `plan` and
 * `blocks`, so what one call writes the next one reads. `remove` fills a new store, deletes a row
 * and hands over `undo`. The tests then compare the store's lists with what that server holds,
 * also when an answer is lost or refused on the way.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { sampleCommitment } from '#testing/samples/commitment.ts';
import type { Commitment, DayBlocks, DayPlan } from '../records/planning.ts';
import { createCommitment, deleteCommitment, listCommitments, updateCommitment } from '../services/commitments.ts';
import { getPlanner, savePlan, savePlanBlocks } from '../services/planner.ts';
import { createAppStore } from '../store/createAppStore.ts';
import { removeCommitment } from './removeCommitment.ts';

vi.mock('../services/commitments.ts');
vi.mock('../services/planner.ts');

const DAY = '2026-03-05';
/**
 * Undo has to carry each of these over to the new row, so they are spread into the row here and
 * into the expectation below.
 */
const links = { made_to_company_user_id: 1002, project_id: 'p1', client_id: 'c1', task_id: 't1' };
const call = sampleCommitment({ id: 2, description: 'Call @[Theo](1002)', due_date: `${DAY} 14:00:00`, ...links });
const kept = sampleCommitment({ id: 3, description: 'Send the plan', status: 'done' });

/** What the server has. */
let commitments: readonly Commitment[];
let plan: DayPlan;
let blocks: DayBlocks;

beforeEach(() => {
  // Drops call counts and one-time answers, so that `toHaveBeenCalledOnce` speaks of a single
  // test. The implementations go with them and are therefore set anew below.
  vi.resetAllMocks();
  // The order matters: `remove` takes the first three as the open ones and the rest as resolved.
  commitments = [sampleCommitment({ id: 1, due_date: '2026-03-04' }), call, sampleCommitment({ id: 4 }), kept];
  plan = { [DAY]: [{ id: 'a' }, { id: 'commitment_2' }, { id: 'b' }] };
  blocks = { [DAY]: [{ taskId: 'commitment_2', startMin: 600, endMin: 660 }] };
  // Rows without a date come last, because '9999' sorts after a text that begins with 2026.
  vi.mocked(listCommitments).mockImplementation(async () => ({
    success: true,
    commitments: commitments
      .filter(({ status }) => status === 'open')
      .toSorted((a, b) => (a.due_date ?? '9999').localeCompare(b.due_date ?? '9999')),
    stats: { done: 0, missed: 0, total: 0 },
    current_page: 1,
    last_page: 1,
  }));
  // A new row gets id 9 and goes to the end, where `commitments.at(-1)` finds it.
  vi.mocked(createCommitment).mockImplementation(async (fields) => {
    const commitment = sampleCommitment({ id: 9, ...fields });
    commitments = [...commitments, commitment];
    return { success: true, commitment };
  });
  vi.mocked(updateCommitment).mockImplementation(async (id, changes) => {
    const commitment = sampleCommitment({ ...commitments.find((row) => row.id === id), ...changes });
    commitments = commitments.map((row) => (row.id === id ? commitment : row));
    return { success: true, commitment };
  });
  vi.mocked(deleteCommitment).mockImplementation(async (id) => {
    commitments = commitments.filter((row) => row.id !== id);
    return { success: true };
  });
  vi.mocked(getPlanner).mockImplementation(async () => ({ success: true, plan, blocks, leads: [] }));
  vi.mocked(savePlan).mockImplementation(async (changed) => {
    plan = changed;
    return { success: true };
  });
  vi.mocked(savePlanBlocks).mockImplementation(async (date, changed) => {
    blocks = { ...blocks, [date]: changed };
    return { success: true };
  });
});

/**
 * Expects an id from `commitments`. `ids` reads the store when it is called, so it shows the lists
 * before an undo as well as after it.
 */
async function remove(id: number) {
  const store = createAppStore();
  store.setItem('openCommitments', commitments.slice(0, 3));
  store.setItem('resolvedCommitments', commitments.slice(3));
  const answer = await removeCommitment(store, id);
  const ids = (list: 'openCommitments' | 'resolvedCommitments') => store.now()[list]?.map((row) => row.id);
  // Fails the test early, and lets the compiler know that `undo` is there.
  if (!answer.success || !answer.undo) throw new Error('Nothing was deleted');
  return { undo: answer.undo, ids };
}

test('a deleted commitment is written anew with all that it had, once, though an answer is lost', async () => {
  const { undo, ids } = await remove(2);
  expect(ids('openCommitments')).toEqual([1, 4]);
  const write = vi.mocked(createCommitment).getMockImplementation()!;
  // The row is written, yet the answer reports a failure. The second undo must therefore come to
  // row 9 without creating another one.
  vi.mocked(createCommitment).mockImplementationOnce(async (fields) => {
    await write(fields);
    return { success: false };
  });
  expect(await undo()).toMatchObject({ success: false });
  expect(await undo()).toEqual({ success: true });
  expect(createCommitment).toHaveBeenCalledOnce();
  const { description, due_date } = call;
  expect(commitments.at(-1)).toMatchObject({ id: 9, description, due_date, status: 'open', ...links });
  // Row 2 stood at index 1, so row 9 is put into [1, 4] at that index, which gives [1, 9, 4].
  expect(ids('openCommitments')).toEqual([1, 9, 4]);
  // Undo doesn't wait for the changes of the plan and its hours, so these two may arrive after its
  // answer.
  await vi.waitFor(() => expect(plan).toEqual({ [DAY]: [{ id: 'a' }, { id: 'commitment_9' }, { id: 'b' }] }));
  await vi.waitFor(() => expect(blocks[DAY]).toEqual([{ taskId: 'commitment_9', startMin: 600, endMin: 660 }]));
});

test('it keeps its day and hour on a server that gives its id again', async () => {
  const before = structuredClone({ plan, blocks });
  vi.mocked(createCommitment).mockResolvedValue({ success: true, commitment: call });
  const { undo } = await remove(2);
  // Plays a server that forgot the entry along with the commitment. With the same id for both,
  // taking the former entry off after adding the new one would remove the new one too, so this
  // holds the order in `takePlace`.
  plan = { [DAY]: [{ id: 'a' }, { id: 'b' }] };
  expect(await undo()).toEqual({ success: true });
  await vi.waitFor(() => expect({ plan, blocks }).toEqual(before));
});

test('one that was kept is so again, and open only until that works', async () => {
  const { undo, ids } = await remove(3);
  // Creating works and only the step back to "done" fails. Row 9 is open on the server by then, so
  // it is listed first among the open ones.
  vi.mocked(updateCommitment).mockResolvedValueOnce({ success: false, status: 500 });
  expect(await undo()).toMatchObject({ success: false });
  expect(ids('openCommitments')).toEqual([9, 1, 2, 4]);
  // The second try still knows the row that was written, so it sends the status alone, and row 9
  // moves over to the resolved ones.
  expect(await undo()).toMatchObject({ success: true });
  expect([ids('openCommitments'), ids('resolvedCommitments')]).toEqual([[1, 2, 4], [9]]);
  expect(createCommitment).toHaveBeenCalledOnce();
});
