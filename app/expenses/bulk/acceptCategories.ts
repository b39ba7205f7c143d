import { counted } from '#core/lib/counted.ts';
import { bulkAcceptExpenseCategories } from '#core/services/expenses.ts';
import type { ExpenseCategories } from '../categories/useExpenseCategories.ts';
import { chosenCategory, newCategory } from '../changes/categoryChoice.ts';
import type { BulkStep } from './useBulkStep.ts';

/** Gives expenses a category of the company's own, called as QuickBooks calls them. */
export function acceptCategories({ remember }: Pick<ExpenseCategories, 'remember'>): BulkStep {
  let skipped = 0;
  return {
    sortingOf: ({ quickbooks_category: name }) => (name ? chosenCategory(newCategory(name), null) : {}),
    async send(ids) {
      const answer = await bulkAcceptExpenseCategories(ids);
      if (answer.success) {
        skipped += answer.skipped ?? 0;
        answer.categories?.forEach(remember);
      }
      return answer;
    },
    tell: (updated) =>
      skipped > 0
        ? `Categorised ${updated}. ${skipped} had nothing from QuickBooks to accept.`
        : `Categorised ${counted(updated, 'expense')}.`,
    failureText: "Couldn't accept those categories.",
    onDone: () => {},
  };
}
