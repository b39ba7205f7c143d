import type { FunctionComponent } from 'react';
import type { ImportDialogProps } from './importDialogProps.ts';

/** Imports what QuickBooks knows to be paid of imported invoices. */
export const QuickBooksPaymentImportModal: FunctionComponent<ImportDialogProps> = () => null;
