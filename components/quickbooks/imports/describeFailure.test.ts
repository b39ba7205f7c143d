/*
 * Checks the whole sentence told for an import that ended early, by table: a refusal or no answer,
 * sent at once or in batches, told in the dialog or elsewhere.
 */
import { expect, test } from 'vitest';
import type { ServiceFailure } from '#core/records/result.ts';
import { describeFailure } from './describeFailure.ts';

/**
 * Has neither status nor message, so nobody knows whether the rows arrived.
 */
const LOST = { success: false } as const;
const REFUSED = { success: false, status: 422, message: 'The books are closed.' } as const;
/**
 * Names for the bare booleans in the table: whether rows go in batches, and whether the text shows
 * in the dialog.
 */
const [ONE, BATCHES] = [false, true];
const [HERE, ELSEWHERE] = [true, false];

test.each<
  [failure: ServiceFailure, created: number, total: number, inBatches: boolean, inDialog: boolean, text: string]
>([
  [REFUSED, 0, 8, ONE, HERE, 'The books are closed.'],
  [REFUSED, 0, 8, ONE, ELSEWHERE, 'Import of QuickBooks expenses failed. The books are closed.'],
  [{ ...REFUSED, message: '' }, 0, 8, ONE, HERE, 'Import failed.'],
  [REFUSED, 100, 250, BATCHES, HERE, 'The books are closed. (100 of 250 imported before failure)'],
  [{ ...REFUSED, message: '' }, 100, 250, BATCHES, HERE, 'Import failed after 100 of 250 rows.'],
  [
    LOST,
    0,
    8,
    ONE,
    HERE,
    'The server did not answer, so the import of expenses may have finished. The list shows what is left.',
  ],
  [
    LOST,
    0,
    250,
    BATCHES,
    HERE,
    'The server did not answer: the first 100 of 250 expenses may be imported all the same. The list shows what is left.',
  ],
  [
    LOST,
    97,
    250,
    BATCHES,
    ELSEWHERE,
    '97 of 250 expenses were imported. Then the server did not answer: the next 100 may be imported, too. Open the import again to see what is left.',
  ],
])('%j after %i of %i', (failure, created, total, isInBatches, isInDialog, text) => {
  // At most 100 rows are under way. With 8 that is all of them, so the whole import is in doubt;
  // with 250 it is only the next 100.
  const outcome = { total, created, linked: 0, failure, underWay: Math.min(total, 100) };
  expect(describeFailure(outcome, { noun: 'expense', isInBatches, isInDialog })).toBe(text);
});
