import type { QuickBooksExpense } from '#core/records/accounting.ts';
import { previewQuickBooksBillPayments, previewQuickBooksExpenses } from '#core/services/quickBooksImport.ts';
import type { DateRange } from './dateRanges.ts';

const PREVIEWS = { Purchase: previewQuickBooksExpenses, BillPayment: previewQuickBooksBillPayments };

/** What QuickBooks calls charges, and payments of vendors' bills. */
export type ExpenseEntity = keyof typeof PREVIEWS;

interface Load extends DateRange {
  readonly entity: ExpenseEntity;
  /** Nobody waits for it any longer. */
  readonly isOver: () => boolean;
  /** Told after each page how many have come. */
  readonly onProgress: (count: number) => void;
}

const PAGE_SIZE = 1000;

/** Loads all that waits, page by page. What came is of no use without the rest: nobody would see that it is missing. */
export async function loadExpenses({ entity, from, until, isOver, onProgress }: Load) {
  const found = new Map<QuickBooksExpense['qb_id'], QuickBooksExpense>(); // one may come twice when another is added meanwhile
  const asked = new Set<number>();
  let cursor = 1;
  for (;;) {
    asked.add(cursor);
    const answer = await PREVIEWS[entity](PAGE_SIZE, from, until, cursor);
    if (!answer.success || isOver()) return answer;
    for (const expense of answer.rows) found.set(expense.qb_id, expense);
    onProgress(found.size);
    const { has_more = false, next_cursor } = answer.pagination ?? {};
    if (!has_more) return { ...answer, rows: [...found.values()] };
    if (!next_cursor || asked.has(next_cursor)) return ENDLESS;
    cursor = next_cursor;
  }
}

const ENDLESS = { success: false, message: 'The list has no end. Narrow the date range.' } as const;
