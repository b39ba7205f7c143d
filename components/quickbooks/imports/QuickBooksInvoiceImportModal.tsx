import type { FunctionComponent } from 'react';
import type { ImportDialogProps } from './importDialogProps.ts';

/** Imports the invoices of QuickBooks customers that are clients. */
export const QuickBooksInvoiceImportModal: FunctionComponent<ImportDialogProps> = () => null;
