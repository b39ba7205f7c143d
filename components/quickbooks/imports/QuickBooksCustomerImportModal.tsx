import type { FunctionComponent } from 'react';
import type { ImportDialogProps } from './importDialogProps.ts';

/** Makes clients of QuickBooks customers, or links them to those that exist. */
export const QuickBooksCustomerImportModal: FunctionComponent<ImportDialogProps> = () => null;
