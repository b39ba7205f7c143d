import type { Client, ClientUser } from '#core/records/client.ts';
import { sampleCompanyUser } from './person.ts';

export function sampleClient(fields: Partial<Client> = {}): Client {
  return {
    id: 'c1',
    client_company_id: null,
    name: 'Kestrel Outdoor',
    legal_name: null,
    representative_name: null,
    email: null,
    accounting_email: null,
    phone: null,
    url: null,
    address1: null,
    address2: null,
    city: null,
    state: null,
    zip: null,
    country: null,
    tax_id: null,
    color: null,
    source: null,
    status: 'active',
    pipeline_stage: 'established',
    default_client_rate: null,
    billable_client_id: null,
    parent_client_id: null,
    invoice_notes: null,
    email_on_invoice_paid: false,
    watch_emails: [],
    watch_domains: [],
    users: [],
    ...fields,
  };
}

/** Somebody of the company with a rate of their own for a client. */
export function sampleClientUser(fields: Partial<ClientUser> = {}): ClientUser {
  const { id, name, status, company_id } = sampleCompanyUser();
  return {
    id,
    fullname: name,
    name,
    color: null,
    image_url: null,
    status,
    company_id,
    default_user_rate: 55,
    pivot: { id: 40, default_user_rate: 60 },
    ...fields,
  };
}
