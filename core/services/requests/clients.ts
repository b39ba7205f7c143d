import * as clients from '../clients.ts';
import { form, json, query, sends } from './sends.ts';

const client = {
  id: 'uuid-1',
  name: 'Bolts & nuts',
  email: 'hello@bolts.test',
  accounting_email: '',
  email_on_invoice_paid: false,
  invoice_notes: '',
  url: 'https://bolts.test',
  default_client_rate: 0,
  status: 'new',
  representative_name: 'Ann',
  address1: '1 Mill Lane',
  address2: '',
  country: 'UK',
  city: 'York',
  state: '',
  zip: 'YO1',
  phone: '+44 1',
  tax_id: '',
  source: 'Referral',
  color: 'teal',
} as const;

export const requests = sends(clients, {
  loadClients: [[[{ force: true }], 'GET load-clients']],
  loadAllClients: [[[], 'GET load-all-clients']],
  createClient: [
    [[client], 'POST clients', json({ clients: client })],
    [[{ id: 'uuid-1', name: 'Bolts' }], 'POST clients', json({ clients: { id: 'uuid-1', name: 'Bolts' } })],
  ],
  updateClient: [
    [
      [
        'client-1',
        {
          name: 'Bolts & nuts',
          status: 'active',
          email_on_invoice_paid: true,
          default_client_rate: 0,
          billable_client_id: '',
          watch_emails: 'a+b@bolts.test, c@bolts.test',
          watch_domains: '',
          users: [12, 13],
        },
      ],
      'PUT clients/client-1',
      form({
        name: 'Bolts & nuts',
        status: 'active',
        email_on_invoice_paid: 'true',
        default_client_rate: '0',
        billable_client_id: '',
        watch_emails: 'a+b@bolts.test, c@bolts.test',
        watch_domains: '',
        'users[]': ['12', '13'],
      }),
    ],
    [['client-1', { invoice_notes: '' }], 'PUT clients/client-1', form({ invoice_notes: '' })],
  ],
  setClientPipelineStage: [
    [['client-1', 'in_decline'], 'PUT clients/client-1/pipeline-stage', form({ pipeline_stage: 'in_decline' })],
  ],
  deleteClient: [[['client-1'], 'DELETE clients/client-1']],
  getClientProjects: [
    [['client-1'], 'GET clients/client-1/projects'],
    [['client-1', { status: 'open' }], 'GET clients/client-1/projects', query({ status: 'open' })],
  ],
  getClientSnapshot: [[['client-1'], 'GET clients/client-1/snapshot']],
  inviteClientGuest: [
    [
      ['client-1', { token: 'uuid-1', email: 'ann+new@demo.test', access_all: false, projects: ['project-1'] }],
      'POST clients/client-1/invite-guest',
      form({ token: 'uuid-1', email: 'ann+new@demo.test', access_all: 'false', 'projects[]': ['project-1'] }),
    ],
    [
      ['client-1', { token: 'uuid-1', email: 'ann@demo.test', access_all: true, projects: [] }],
      'POST clients/client-1/invite-guest',
      form({ token: 'uuid-1', email: 'ann@demo.test', access_all: 'true', projects: '' }),
    ],
  ],
  updateClientUser: [
    [[{ id: 5, default_user_rate: 62.5 }], 'PUT client_users/5', json({ id: 5, default_user_rate: 62.5 })],
    [[{ id: 5, default_user_rate: null }], 'PUT client_users/5', json({ id: 5, default_user_rate: null })],
  ],
});
