import type { FunctionComponent } from 'react';
import type { Expense } from '#core/records/expense.ts';

interface SplitExpenseModalProps {
  /** None: it is closed. */
  readonly expense: Expense | undefined;
  readonly onClose: () => void;
  /** Called when the server has the parts. The dialog closes by itself. */
  readonly onSplit: () => void;
}

/** Divides an expense among projects. */
export const SplitExpenseModal: FunctionComponent<SplitExpenseModalProps> = () => null;
