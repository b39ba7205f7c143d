import type { ExpenseKind } from '#core/records/expense.ts';

/** What the list shows, as it is kept for the next visit. Empty texts filter nothing. */
export interface ExpenseFilters {
  /** Whether an expense belongs to a project. */
  readonly statusFilter: 'unattached' | 'attached' | 'all';
  readonly sourceFilter: 'all' | 'imported' | 'manual';
  readonly kindFilter: 'all' | ExpenseKind | 'none';
  /** "all", "none", or the id of a category of the company's own. */
  readonly ownCategoryFilter: string;
  /** Days, "YYYY-MM-DD". */
  readonly from: string;
  readonly to: string;
  /** "all", "none", or what QuickBooks calls it. */
  readonly qbCategoryFilter: string;
  readonly minAmount: string;
  readonly maxAmount: string;
  readonly sortBy: 'date' | 'amount' | 'description';
  readonly search: string;
}

export const USUAL_FILTERS: ExpenseFilters = {
  statusFilter: 'all',
  sourceFilter: 'all',
  kindFilter: 'all',
  ownCategoryFilter: 'all',
  from: '',
  to: '',
  qbCategoryFilter: 'all',
  minAmount: '',
  maxAmount: '',
  sortBy: 'date',
  search: '',
};
