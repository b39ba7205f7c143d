import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import type { ImportDialogProps } from './importDialogProps.ts';
import { PAYMENTS } from './skipping/payments.tsx';
import { SkippingImport } from './skipping/SkippingImport.tsx';

/** Imports what QuickBooks knows to be paid of imported invoices. */
export const QuickBooksPaymentImportModal = ({ isOpen, ...props }: ImportDialogProps) => (
  <FadeOut isOpen={isOpen} ms={300}>
    <SkippingImport {...props} kind={PAYMENTS} />
  </FadeOut>
);
