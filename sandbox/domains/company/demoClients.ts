import { AGENCY, clientId, who } from '../../demoIds.ts';
import { blankClient } from './blankClient.ts';
import type { ClientRecords, ClientRow } from './clientRecords.ts';

export function demoClients(): ClientRecords {
  const client = (n: number, name: string, fields: Partial<ClientRow>): ClientRow => ({
    ...blankClient(clientId(n), AGENCY, name),
    status: 'active',
    pipeline_stage: 'established',
    default_client_rate: 140,
    ...fields,
  });
  return {
    clients: [
      client(1, 'Kestrel Outdoors', {
        client_company_id: 201,
        legal_name: 'Kestrel Outdoors Inc.',
        representative_name: 'Sam Whitfield',
        email: 'hello@kestrel.example',
        accounting_email: 'accounts@kestrel.example',
        phone: '(207) 555-0140',
        url: 'https://kestrel.example',
        address1: '200 Ridge Road',
        city: 'Pinefield',
        state: 'ME',
        zip: '04998',
        tax_id: '00-7654321',
        color: '#2E7D5B',
        source: 'Referral from Harbour Lane Hotel',
        invoice_notes: 'Wants the trail finder and the shop on separate invoices.',
        email_on_invoice_paid: true,
        watch_emails: ['sam@kestrel.example'],
        watch_domains: ['kestrel.example'],
      }),
      client(2, 'Birch & Co', {
        representative_name: 'Hugo Birch',
        email: 'hugo@birch.example',
        url: 'https://birch.example',
        address1: '8 Mill Lane',
        city: 'Easthaven',
        state: 'ME',
        zip: '04999',
        color: 'peru',
        source: 'LinkedIn',
      }),
      // Its work is billed to Kestrel Outdoors.
      client(3, 'Kestrel Trail Fund', {
        email: 'fund@kestrel.example',
        color: '#7CB342',
        status: 'new',
        pipeline_stage: 'new',
        parent_client_id: clientId(1),
        billable_client_id: clientId(1),
      }),
      client(4, 'Alder Bakery', {
        email: 'orders@alder.example',
        address1: '3 Station Square',
        city: 'Easthaven',
        state: 'ME',
        zip: '04999',
        color: '#D98E04',
        status: 'inactive',
        pipeline_stage: 'inactive_ended',
      }),
      // An offer to take over its own workspace is open.
      client(5, 'Fennimore Dental', {
        client_company_id: 202,
        representative_name: 'Dr. Alma Fennimore',
        email: 'office@fennimore.example',
        phone: '(207) 555-0155',
        color: '#00838F',
        source: 'Website form',
        status: 'nurturing',
        pipeline_stage: 'new',
      }),
      // Archived, so that it can be deleted; its unpaid invoices are in the way.
      client(6, 'Marlow Yachts', {
        legal_name: 'Marlow Yachts Ltd.',
        representative_name: 'Edith Marlow',
        email: 'office@marlow.example',
        accounting_email: 'accounts@marlow.example',
        address1: 'Pier 4',
        city: 'Easthaven',
        state: 'ME',
        zip: '04999',
        color: '#1F4E8C',
        status: 'archived',
        pipeline_stage: 'inactive_ended',
      }),
      client(7, 'Tern Coffee Roasters', {
        email: 'hi@tern.example',
        color: 'sienna',
        source: 'Harbour market',
        status: 'lead',
        pipeline_stage: 'new',
      }),
      client(8, 'Juniper Press', {
        email: 'desk@juniper.example',
        color: '#8E3B5E',
        status: 'dormant',
        pipeline_stage: 'in_decline',
      }),
      client(9, 'Harbour Lane Hotel', {
        email: 'frontdesk@harbourlane.example',
        phone: '(207) 555-0190',
        color: '#5C6BC0',
        status: 'churn-risk',
        pipeline_stage: 'in_decline',
      }),
    ],
    clientUsers: [
      { id: 1, client_id: clientId(1), company_user_id: who.sam, default_user_rate: null },
      { id: 2, client_id: clientId(1), company_user_id: who.theo, default_user_rate: null },
    ],
  };
}
