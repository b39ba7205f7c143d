import type { Client } from '../records/client.ts';

/** What forms call the fields of a client. */
export const CLIENT_LABELS = {
  name: 'Name',
  email: 'Email',
  accounting_email: 'Accounting Email',
  email_on_invoice_paid: 'Email this client a receipt when their invoice is marked paid',
  invoice_notes: 'Invoice Notes',
  url: 'URL',
  status: 'Status',
  default_client_rate: 'Default Client Rate',
  representative_name: 'Representative Name',
  address1: 'Address1',
  address2: 'Address2',
  city: 'City',
  state: 'State',
  zip: 'Zip',
  phone: 'Phone',
  tax_id: 'Tax ID',
  source: 'Source',
  color: 'Color',
} as const satisfies Partial<Record<keyof Client, string>>;

/** What a field is good for. */
export const CLIENT_HELP: { readonly [Name in keyof Client]?: string } = {
  email: "Used by the QuickBooks sync as the customer's primary email. No effect if QuickBooks isn't connected.",
  representative_name: 'Billing contact name shown on invoices.',
  address1: 'Address fields are shown on invoices.',
  tax_id: 'Tax / VAT ID number shown on invoices.',
  source: 'Where this client came from, e.g. Upwork, LinkedIn, referral, website',
};
