import { CLIENT_HELP, CLIENT_LABELS } from '#core/clients/clientLabels.ts';
import type { ClientStatus } from '#core/records/client.ts';

/** What the form calls its fields. */
export const LABELS = { ...CLIENT_LABELS, country: 'Country' } as const;

type Field = keyof typeof LABELS;

/** Who makes a client may never have seen what some fields do. */
export const HELP: { readonly [Name in Field]?: string } = {
  ...CLIENT_HELP,
  accounting_email: 'Default email when sending invoices',
  invoice_notes: 'Appears on invoice screen, but not shared with client',
  url: 'Used to fetch the favicon',
  status: 'Eventually, Leads will have higher priority than New which will have more priority than Active.',
};

export type ClientText = Exclude<Field, 'status' | 'email_on_invoice_paid'>;

/** What is typed of a new client. */
export interface ClientForm extends Readonly<Record<ClientText, string>> {
  readonly status: ClientStatus;
  readonly email_on_invoice_paid: boolean;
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
