import { useState } from 'react';
import { AttributeTaskPicker } from '#components/invoices/dialogs/AttributeTaskPicker.tsx';
import { FindInvoiceModal } from '#components/invoices/dialogs/FindInvoiceModal.tsx';
import { InvoiceSettingsModal } from '#components/invoices/dialogs/InvoiceSettingsModal.tsx';
import type { InvoiceAccount } from '#core/records/invoiceReport.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { Specimen } from './Specimen.tsx';

const NORTHLIGHT: InvoiceAccount = {
  id: 101,
  legal_name: 'Northlight Studio LLC',
  tax_id: '00-1234567',
  fullname: 'Mara Lindqvist',
  address1: '14 Lantern Street',
  city: 'Easthaven',
  state: 'ME',
  zip: '04999',
  phone: '(207) 555-0100',
  logo: 'demo/northlight-logo.png',
  invoice_email: 'billing@northlight.example',
  payment_method: 'ACH or check',
};

const DIALOGS = ['Find invoice', 'Attribute to task', 'Edit invoice settings'] as const;

/** They search and save on the server: sign in first. */
export default function InvoiceDialogs() {
  const [opened, setOpened] = useState<(typeof DIALOGS)[number]>();
  const [account, setAccount] = useState(NORTHLIGHT);
  const dialog = (name: typeof opened) => ({ isOpen: opened === name, onClose: () => setOpened(undefined) });
  return (
    <Specimen label={`Invoices by ${account.legal_name}`}>
      {DIALOGS.map((name) => (
        <button key={name} type="button" className="tlm-btn btn-secondary" onClick={() => setOpened(name)}>
          {name}
        </button>
      ))}
      <FindInvoiceModal
        {...dialog('Find invoice')}
        onConfirm={async ({ invoice_id }) => toastSuccess(`Invoice ${invoice_id}`)}
      />
      <AttributeTaskPicker {...dialog('Attribute to task')} onSelect={({ title }) => toastSuccess(title)} />
      <InvoiceSettingsModal {...dialog('Edit invoice settings')} account={account} onSaved={setAccount} />
    </Specimen>
  );
}
