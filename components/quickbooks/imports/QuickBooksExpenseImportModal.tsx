import { useState } from 'react';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { ExpenseImport } from './expenses/ExpenseImport.tsx';
import type { ExpenseEntity } from './expenses/loadExpenses.ts';
import type { ImportDialogProps } from './importDialogProps.ts';

/** Imports charges, and payments of vendors' bills. */
export function QuickBooksExpenseImportModal({ isOpen, ...props }: ImportDialogProps) {
  const [entity, setEntity] = useState<ExpenseEntity>('Purchase'); // stays chosen for the next time
  return (
    <FadeOut isOpen={isOpen} ms={300}>
      <ExpenseImport {...props} entity={entity} onEntity={setEntity} />
    </FadeOut>
  );
}
