import type { ExpenseKind } from '#core/records/expense.ts';

interface KindNames {
  readonly value: ExpenseKind;
  /** In rows and filters. */
  readonly label: string;
  /** Where several expenses get it. */
  readonly short: string;
  /** In the message that they have it. */
  readonly told: string;
}

/** In the order in which they are offered. */
export const EXPENSE_KINDS: readonly KindNames[] = [
  { value: 'overhead', label: 'Overhead', short: 'Overhead', told: 'Overhead' },
  { value: 'labor', label: 'Labor (workers)', short: 'Labor', told: 'Labor' },
  { value: 'resale', label: 'Resale', short: 'Resale', told: 'Resale' },
  { value: 'pass_through', label: 'Pass-through', short: 'Pass-through', told: 'Pass-through' },
  { value: 'owner_draw', label: 'Owner draw', short: 'Owner draw', told: 'Owner draw' },
  { value: 'transfer', label: 'Transfer (not a cost)', short: 'Transfer (not a cost)', told: 'Transfer' },
];
