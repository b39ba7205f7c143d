import type { Client } from '#core/records/client.ts';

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
