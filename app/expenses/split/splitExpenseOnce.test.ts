/*
 * Runs a split whose first try gets no answer, then a second try, against a fake server that keeps
 * its parts in an array. The cases differ in whether the first try had reached that array and
 * whether the second sends other parts.
 */
import { expect, test, vi } from 'vitest';
import { inThisPage } from '#core/api/createOnce.ts';
import { Requests } from '#core/api/Requests.ts';
import type { Expense } from '#core/records/expense.ts';
import { sampleExpense } from '#testing/samples/expense.ts';
import { splitExpenseOnce } from './splitExpenseOnce.ts';

const HOSTING = sampleExpense({ id: 8, expense: 360 });
const HALVES = [{ expense: 180 }, { expense: 180 }];
const LOST = { success: false, error: 'Offline' };

test.each([
  ['before it arrived', false, HALVES, { count: 2 }],
  ['after it had worked', true, HALVES, { count: 2, isFormer: false }],
  [
    'after it had worked, and the parts were corrected',
    true,
    [...HALVES, { expense: 1 }],
    { count: 2, isFormer: true },
  ],
])('splits once when a try got lost %s', async (_, hasArrived, corrected, split) => {
  const parts: Expense[] = [];
  // The first list is lost too, so the first try can't find out what happened and ends as unknown.
  // Later lists show what the server holds.
  vi.spyOn(Requests.prototype, 'get')
    .mockResolvedValueOnce(LOST)
    .mockImplementation(async () => ({ success: true, rows: [HOSTING, ...parts] }));
  const post = vi.spyOn(Requests.prototype, 'post').mockImplementation(async (_path, body) => {
    const { splits } = body as { splits: typeof HALVES };
    const isLost = post.mock.calls.length === 1;
    if (isLost && !hasArrived) return LOST;
    // The parent id is that of HOSTING, by which the parts are found in the list.
    parts.push(...splits.map((part, at) => sampleExpense({ ...part, id: 20 + at, parent_expense_id: 8 })));
    return isLost ? LOST : { success: true, children: parts };
  });
  // Shared by both tries: it carries what was sent from one to the other.
  const unanswered = inThisPage<string>();
  expect(await splitExpenseOnce(HOSTING, unanswered)(HALVES)).toMatchObject({ outcome: 'unknown' });
  const { answer } = await splitExpenseOnce(HOSTING, unanswered)(corrected);
  expect(answer).toMatchObject({ success: true, ...split });
  expect(parts).toHaveLength(2);
});
