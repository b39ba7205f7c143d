import * as leads from '../leads.ts';
import { json, sends } from './sends.ts';

const typed = {
  name: 'Bo Lee',
  company_name: 'Lee & Sons',
  email: 'bo+new@demo.test',
  phone: '+1 (207) 555-0100',
  website: '',
  city: '',
  timezone: '',
  source: 'manual',
  source_detail: '',
  ad_set: '',
  ad_creative: '',
  status: 'lead',
  cadence_id: '4',
  cadence_day: 2,
  notes: 'Line 1\nLine 2',
} as const;

export const requests = sends(leads, {
  listLeads: [[[], 'GET crm/leads']],
  getLead: [[[7], 'GET crm/leads/7']],
  createLead: [[[typed], 'POST crm/leads', json(typed)]],
  updateLead: [
    [[7, { phone_confirmed_mobile: null }], 'PUT crm/leads/7', json({ phone_confirmed_mobile: null })],
    [
      [7, { status: 'do_not_contact', dismiss_contact_warning: true }],
      'PUT crm/leads/7',
      json({ status: 'do_not_contact', dismiss_contact_warning: true }),
    ],
  ],
  deleteLead: [[[7], 'DELETE crm/leads/7']],
  logLeadActivity: [
    [
      [7, { type: 'call', body: ' Later ', outcome: '', occurred_at: '2026-11-12', replied: false }],
      'POST crm/leads/7/activities',
      json({ type: 'call', body: ' Later ', outcome: '', occurred_at: '2026-11-12', replied: false }),
    ],
  ],
  convertLead: [[[7], 'POST crm/leads/7/convert', json({})]],
  startLeadCadence: [[[7, 4], 'POST crm/leads/7/cadence', json({ cadence_id: 4 })]],
  stopLeadCadence: [[[7], 'DELETE crm/leads/7/cadence']],
  setLeadCadenceDay: [[[7, 3], 'PUT crm/leads/7/cadence-day', json({ day: 3 })]],
  listRemovedLeads: [[[], 'GET crm/leads/removed']],
  restoreLead: [[[7], 'POST crm/leads/7/restore', json({})]],
});
