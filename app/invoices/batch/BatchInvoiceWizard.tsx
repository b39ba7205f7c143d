import type { FunctionComponent } from 'react';
import type { BatchResult } from '#core/records/batchInvoice.ts';

interface BatchInvoiceWizardProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  readonly onCreated: (result: BatchResult) => void;
}

/** Bills a whole period, client by client. */
export const BatchInvoiceWizard: FunctionComponent<BatchInvoiceWizardProps> = () => null;
