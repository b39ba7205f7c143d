import type { FunctionComponent } from 'react';
import type { Expense } from '#core/records/expense.ts';

interface AmortizationModalProps {
  /** None: it is closed. */
  readonly expenseId: Expense['id'] | undefined;
  readonly onClose: () => void;
}

/** Where an expense was billed, and what goes on billing it. */
export const AmortizationModal: FunctionComponent<AmortizationModalProps> = () => null;
