import type { FunctionComponent } from 'react';
import type { ImportDialogProps } from './importDialogProps.ts';

/** Imports charges, and payments of vendors' bills. */
export const QuickBooksExpenseImportModal: FunctionComponent<ImportDialogProps> = () => null;
