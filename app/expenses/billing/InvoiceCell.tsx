import type { FunctionComponent } from 'react';
import type { Expense } from '#core/records/expense.ts';

interface InvoiceCellProps {
  readonly expense: Expense;
  readonly onShowBilled: (expense: Expense) => void;
  /** Called with the expense as the server has it by now. */
  readonly onBilled: (expense: Expense) => void;
}

/** How much of an expense clients were billed, and the way to bill what is left. */
export const InvoiceCell: FunctionComponent<InvoiceCellProps> = () => null;
