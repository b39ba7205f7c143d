import * as integrations from '../integrations.ts';
import { json, sends } from './sends.ts';

const field_mappings = {
  subject: 'your-subject',
  detail: 'your-message',
  priority: '',
  due_date: '',
  assignee_email: 'your-email',
  tags: '',
  custom_fields: [{ internal: 'Phone', external: 'your-phone' }],
};

const integration = {
  project_id: 'project-1',
  name: ' Contact form ',
  type: 'wordpress',
  field_mappings,
  settings: { force_new_priority: false, priority_prefix: '', auto_assign_to: '', add_integration_tag: true },
};

export const requests = sends(integrations, {
  getIntegrations: [[['project-1'], 'GET projects/project-1/integrations']],
  createIntegration: [[[integration], 'POST integrations', json(integration)]],
  updateIntegration: [
    [[4, { is_active: false }], 'PUT integrations/4', json({ is_active: false })],
    [[4, { field_mappings }], 'PUT integrations/4', json({ field_mappings })],
  ],
  deleteIntegration: [[[4], 'DELETE integrations/4']],
  regenerateIntegrationKey: [[[4], 'POST integrations/4/regenerate-key']],
  testIntegration: [[[4], 'POST integrations/4/test']],
  getIntegrationStats: [[[4], 'GET integrations/4/stats']],
  getIntegrationLogs: [[[4], 'GET integrations/4/logs']],
});
