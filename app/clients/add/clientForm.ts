import type { ClientStatus } from '#core/records/client.ts';

interface TextPart {
  readonly name: TextName;
  readonly label: string;
  readonly help?: string;
  readonly type?: 'email' | 'tel' | 'url';
  /** Half of a line has room for it. */
  readonly isShort?: true;
}

type TextName =
  | 'email'
  | 'accounting_email'
  | 'url'
  | 'representative_name'
  | 'address1'
  | 'address2'
  | 'country'
  | 'city'
  | 'state'
  | 'zip'
  | 'phone'
  | 'tax_id'
  | 'source';

/** What is typed of a new client. */
export interface ClientForm extends Readonly<Record<TextName | 'name' | 'invoice_notes' | 'color', string>> {
  readonly email_on_invoice_paid: boolean;
  readonly default_client_rate: string;
  readonly status: ClientStatus;
}

export const BLANK_CLIENT: ClientForm = {
  name: '',
  email: '',
  accounting_email: '',
  email_on_invoice_paid: false,
  invoice_notes: '',
  url: '',
  default_client_rate: '',
  status: 'new',
  representative_name: '',
  address1: '',
  address2: '',
  country: '',
  city: '',
  state: '',
  zip: '',
  phone: '',
  tax_id: '',
  source: '',
  color: '',
};

export const MAIL_FIELDS: readonly TextPart[] = [
  {
    name: 'email',
    label: 'Email',
    type: 'email',
    help: "Used by the QuickBooks sync as the customer's primary email. No effect if QuickBooks isn't connected.",
  },
  { name: 'accounting_email', label: 'Accounting Email', type: 'email', help: 'Default email when sending invoices' },
];

export const ADDRESS_FIELDS: readonly TextPart[] = [
  { name: 'representative_name', label: 'Representative Name', help: 'Billing contact name shown on invoices.' },
  { name: 'address1', label: 'Address1', help: 'Address fields are shown on invoices.' },
  { name: 'address2', label: 'Address2' },
  { name: 'country', label: 'Country', isShort: true },
  { name: 'city', label: 'City', isShort: true },
  { name: 'state', label: 'State', isShort: true },
  { name: 'zip', label: 'Zip', isShort: true },
  { name: 'phone', label: 'Phone', type: 'tel', isShort: true },
  { name: 'tax_id', label: 'Tax ID', help: 'Tax / VAT ID number shown on invoices.', isShort: true },
  {
    name: 'source',
    label: 'Source',
    help: 'Where this client came from, e.g. Upwork, LinkedIn, referral, website',
  },
];
