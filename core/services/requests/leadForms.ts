import * as leadForms from '../leadForms.ts';
import { json, sends } from './sends.ts';

const saved = { name: 'Kiln video', headline: 'Sell & rest', image_url: '' };

export const requests = sends(leadForms, {
  listLeadForms: [[[], 'GET crm/forms']],
  createLeadForm: [[['Spring & fair'], 'POST crm/forms', json({ name: 'Spring & fair' })]],
  updateLeadForm: [[[2, { enabled: false }], 'PUT crm/forms/2', json({ enabled: false })]],
  deleteLeadForm: [[[2], 'DELETE crm/forms/2']],
  listCreatives: [[[], 'GET crm/creatives']],
  saveCreative: [[[saved], 'PUT crm/creatives', json(saved)]],
});
