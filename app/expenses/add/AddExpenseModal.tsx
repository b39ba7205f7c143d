import type { FunctionComponent } from 'react';
import type { Expense } from '#core/records/expense.ts';

interface AddExpenseModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  /** The answer may lack the expense. */
  readonly onCreated: (expense: Expense | undefined) => void;
}

/** Records an expense by hand. */
export const AddExpenseModal: FunctionComponent<AddExpenseModalProps> = () => null;
