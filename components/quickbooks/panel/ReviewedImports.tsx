import { type FunctionComponent, useState } from 'react';
import type { ImportDialogProps } from '../imports/importDialogProps.ts';
import { QuickBooksCustomerImportModal } from '../imports/QuickBooksCustomerImportModal.tsx';
import { QuickBooksExpenseImportModal } from '../imports/QuickBooksExpenseImportModal.tsx';
import { QuickBooksInvoiceImportModal } from '../imports/QuickBooksInvoiceImportModal.tsx';
import { QuickBooksPaymentImportModal } from '../imports/QuickBooksPaymentImportModal.tsx';
import { PanelSection } from './PanelSection.tsx';

const IMPORTS: readonly (readonly [label: string, Dialog: FunctionComponent<ImportDialogProps>])[] = [
  ['Import customers', QuickBooksCustomerImportModal],
  ['Import invoices', QuickBooksInvoiceImportModal],
  ['Import payments', QuickBooksPaymentImportModal],
  ['Import expenses', QuickBooksExpenseImportModal],
];

/** Imports one kind of records after a look at each. */
export function ReviewedImports() {
  const [open, setOpen] = useState<string>();
  return (
    <PanelSection title="OR REVIEW BEFORE IMPORTING">
      <div className="mb-2 flex flex-wrap gap-2">
        {IMPORTS.map(([label]) => (
          <button key={label} type="button" className="tlm-btn btn-secondary" onClick={() => setOpen(label)}>
            {label}
          </button>
        ))}
      </div>
      <p>
        Pull your QuickBooks customers + historical invoices + payments + expenses into Tallowmere. Run customers →
        invoices → payments in order (each depends on the previous). Expenses are independent and can run anytime. Each
        phase tells you which records can't yet be imported because a prior phase hasn't run.
      </p>
      {IMPORTS.map(([label, Dialog]) => (
        <Dialog key={label} isOpen={open === label} onClose={() => setOpen(undefined)} />
      ))}
    </PanelSection>
  );
}
