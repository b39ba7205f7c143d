/*
 * Runs the list hook against a small server in memory, with fake timers deciding when its answers
 * arrive. The tests change `stored` as the server would and tell the hook through `take` and
 * `remove`, then load the remaining pages. What they guard is that paging by offset skips no row
 * when earlier rows have left the filter, moved or been deleted, and that slow or refused requests
 * don't leave wrong rows in view.
 */
import { act } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { expenseEdits } from '#core/expenses/expenseEdits.ts';
import type { Expense } from '#core/records/expense.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { sampleExpense } from '#testing/samples/expense.ts';
import { useExpenseList } from './useExpenseList.ts';

/** What the server has. It knows the filter by kind alone. */
let stored: Expense[];
/** Milliseconds in which it answers. */
let takes: number;
/**
 * The answer is put together, and `takes` is read, at the time of the call. A slow answer
 * therefore carries the state from when it was asked for, and changing `takes` later doesn't speed
 * it up.
 */
const server = vi.fn(async (url: string) => {
  const sent = new URL(url, location.origin).searchParams;
  const [kind, offset, limit] = ['kind', 'offset', 'limit'].map((name) => sent.get(name)!);
  const rows = stored.filter((row) => kind === 'all' || (row.kind ?? 'none') === kind);
  const answer = {
    success: true,
    rows: rows.slice(Number(offset), Number(offset) + Number(limit)),
    matching: rows.length,
    totals: { count: rows.length, sum: rows.length },
  };
  await new Promise((done) => setTimeout(done, takes));
  return Response.json(answer);
});

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('fetch', server.mockClear());
  localStorage.clear();
  // With 200 to a page this makes three pages: 200, 200 and 50.
  stored = Array.from({ length: 450 }, (_, at) => sampleExpense({ id: at + 1 }));
  takes = 1;
  return () => vi.useRealTimers();
});

/**
 * The async variant also lets promises settle between timers, which the chain from fetch to the
 * hook's state needs.
 */
const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));

/**
 * Gives back a function, not the value: each render makes a new result, and one held from before
 * would be out of date.
 */
async function open() {
  const { result } = renderHookInApp(useExpenseList);
  await pass(1);
  return () => result.current;
}

/** As the server has it by now. */
function save(id: number, fields: Partial<Expense>): Expense {
  // Changes the server alone. The list learns of it when a test passes the returned row to `take`.
  stored = stored.map((row) => (row.id === id ? { ...row, ...fields } : row));
  return stored.find((row) => row.id === id)!;
}

test('who sorts what has no kind yet misses none, and the figures follow', async () => {
  const list = await open();
  act(() => list().change({ kindFilter: 'none' }));
  await pass(1);
  // Taken once and used through several renders; the test later checks that they are still the
  // same functions.
  const { take, remove, reload, change } = list();
  act(() => [1, 2, 3].forEach((id) => take([save(id, { kind: 'labor' })])));
  act(() => take([save(3, { kind: null })])); // taken back
  const [fourth] = stored.splice(3, 1);
  act(() => remove(fourth!));
  // The changes above came within the 50 ms that the hook waits, so they cause one request for
  // figures. With the first load and the one for the filter that makes the three calls expected
  // below.
  await pass(50);
  await pass(1);
  expect(list().rows).toHaveLength(199);
  expect([list().totals?.count, list().rowCount]).toEqual([447, 449]); // two were sorted and stay in view
  expect(server).toHaveBeenCalledTimes(3);

  // Loading and time must advance together: the answer waits for a fake timer, so awaiting `load`
  // by itself would hang.
  while (list().more) await act(() => Promise.all([list().more!.load(), vi.advanceTimersByTimeAsync(1)]));
  expect(list().rows?.map(({ id }) => id)).toEqual(stored.map(({ id }) => id));
  expect(list()).toMatchObject({ take, remove, reload, change });

  // A reload asks for the filter afresh, so the two sorted rows leave the view: 449 become 447.
  await act(() => Promise.all([reload(), vi.advanceTimersByTimeAsync(10)]));
  expect(list().rows).toHaveLength(447);
});

test('a page that comes before the answers to some saves leaves none out, whether the server had them or not', async () => {
  const list = await open();
  act(() => list().change({ kindFilter: 'none' }));
  await pass(1);
  const loadMore = () => act(() => Promise.all([list().more!.load(), vi.advanceTimersByTimeAsync(1)]));
  // These edits are still under way when the next page is asked for. The server has the first two
  // but not the third, and the list can't know which.
  const edits = [1, 2, 3].map((id) => expenseEdits.addEdit(id, { kind: 'labor' }));
  save(1, { kind: 'labor' });
  save(2, { kind: 'labor' });
  edits.push(expenseEdits.addEdit(4, {}));
  const [deleted] = stored.splice(3, 1);
  // By now 1, 2 and 4 are gone from the server's matches, which moves 201 from offset 200 to 197.
  // Asking from 200 would begin at 204 and lose three rows.
  await loadMore();
  act(() => list().remove(deleted!));
  act(() => list().take([1, 2, 3].map((id) => save(id, { kind: 'labor' }))));
  edits.forEach(({ remove }) => remove());
  while (list().more) await loadMore();
  expect(list().rows?.map(({ id }) => id)).toEqual(stored.map(({ id }) => id));
});

test('in the order of descriptions, a new one may move its row: the next page leaves none out', async () => {
  const list = await open();
  act(() => list().change({ sortBy: 'description' }));
  await pass(1);
  const moved = save(5, { notes: 'Zinc plates' });
  // The server above ignores the order, so the test moves the row to the end itself. Everything
  // after it shifts up by one, and a page from offset 200 would miss 201.
  stored = [...stored.filter(({ id }) => id !== 5), moved];
  act(() => list().take([moved]));
  while (list().more) await act(() => Promise.all([list().more!.load(), vi.advanceTimersByTimeAsync(1)]));
  expect(list().rows).toHaveLength(450);
});

test('a later filter wins over an earlier one that takes longer; a refused one leaves nothing under its name', async () => {
  const list = await open();
  save(1, { kind: 'labor' });
  takes = 500;
  act(() => list().change({ kindFilter: 'none' }));
  await pass(10);
  expect([list().isLoading, list().rows?.length]).toEqual([true, 200]);
  takes = 1;
  act(() => list().change({ kindFilter: 'labor' }));
  // Long enough for the slow answer of 500 ms to arrive as well, after the one for "labor", which
  // has to stay.
  await pass(1000);
  expect([list().rows?.length, list().totals?.count]).toEqual([1, 1]);

  server.mockResolvedValueOnce(Response.json({ message: 'Busy' }, { status: 422 }));
  act(() => list().change({ kindFilter: 'resale' }));
  await pass(10);
  expect([list().rows, list().totals, list().failure]).toEqual([undefined, undefined, 'Busy']);
});
