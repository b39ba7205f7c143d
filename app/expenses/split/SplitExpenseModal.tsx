import { useState } from 'react';
import type { Expense } from '#core/records/expense.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { SplitExpenseDialog } from './SplitExpenseDialog.tsx';

interface SplitExpenseModalProps {
  /** None: it is closed. */
  readonly expense: Expense | undefined;
  readonly onClose: () => void;
  /** Called when the server has the parts. The dialog closes by itself. */
  readonly onSplit: () => void;
}

/** Divides an expense among projects. */
export function SplitExpenseModal({ expense, ...steps }: SplitExpenseModalProps) {
  const [shown, setShown] = useState(expense); // also while it fades out
  if (expense && expense !== shown) setShown(expense);
  return (
    <FadeOut isOpen={expense !== undefined} ms={300}>
      <SplitExpenseDialog key={shown?.id} expense={shown!} {...steps} />
    </FadeOut>
  );
}
