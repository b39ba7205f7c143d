import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import type { ImportDialogProps } from './importDialogProps.ts';
import { INVOICES } from './skipping/invoices.tsx';
import { SkippingImport } from './skipping/SkippingImport.tsx';

/** Imports the invoices of QuickBooks customers that are clients. */
export const QuickBooksInvoiceImportModal = ({ isOpen, ...props }: ImportDialogProps) => (
  <FadeOut isOpen={isOpen} ms={300}>
    <SkippingImport {...props} kind={INVOICES} />
  </FadeOut>
);
