import * as projects from '../projects.ts';
import { json, multipart, query, sends } from './sends.ts';
import { file } from './specimens.ts';

const notifications = { notify_task_added: true, notify_due_date: false };
const project = {
  id: 'uuid-1',
  name: 'Bolts & nuts',
  acronym: 'BN',
  url: '',
  status: 'open',
  description: '<p>New</p>',
  client_id: 'client-1',
  client_company_id: 107,
  default_client_rate: 90,
  due_at: '2026-06-30',
  estimate: null,
  status_list: 'open,active',
  users: [12, 13],
  attachments: [],
  notifications,
} as const;
const changed = {
  ...project,
  id: 'project-1',
  tags: [3, 4],
  notifications: { ...notifications, overrides: { taskCompleted: { push: false } } },
} as const;

const imported = {
  client_id: null,
  client_name: 'Bolts & nuts',
  client_color: 'teal',
  client_url: '',
  client_email: 'hello@bolts.test',
  client_phone: '',
  client_representative: '',
  client_address1: '',
  client_address2: '',
  client_city: '',
  client_state: '',
  client_zip: '',
  client_rate: '90',
  client_tax_id: '',
  project_name: 'Bolts',
  project_acronym: 'BO',
  project_url: '',
  project_rate: '',
};

export const requests = sends(projects, {
  loadProjects: [
    [[], 'GET load-projects'],
    [[{ include_inactive: 1 }], 'GET load-projects', query({ include_inactive: '1' })],
    [[{ include_inactive: 0 }], 'GET load-projects', query({ include_inactive: '0' })],
  ],
  loadOnlyProjects: [[[], 'GET load-only-projects']],
  loadProjectDetails: [[['project-1'], 'GET load-projects/project-1']],
  loadProjectTasks: [
    [
      ['project-1', 'plan & build', 'due_date', 'desc', 2, 3, 12, 'open'],
      'GET load-projects/project-1',
      query({
        page_number: '2',
        search: 'plan & build',
        sort: 'due_date',
        direction: 'desc',
        tag: '3',
        user: '12',
        status: 'open',
      }),
    ],
  ],
  loadTasksByStatus: [
    [['project-1', 'in review'], 'GET load-tasks-by-status/in%20review', query({ project_id: 'project-1' })],
  ],
  getProjectTrackedTime: [[['project-1'], 'GET projects/project-1/tracked_time']],
  createProject: [[[project], 'POST projects', json({ projects: project })]],
  updateProject: [
    [[changed], 'PUT projects/project-1', json(changed)],
    [
      [{ id: 'project-1', acronym: 'BN', status: 'closed' }],
      'PUT projects/project-1',
      json({ id: 'project-1', acronym: 'BN', status: 'closed' }),
    ],
  ],
  importProjects: [[[[imported]], 'POST projects/import', json({ rows: [imported] })]],
  assignProjectUsers: [
    [['project-1', [12, 13]], 'PUT projects/project-1/assign-users', json({ users: [12, 13] })],
    [['project-1', []], 'PUT projects/project-1/assign-users', json({ users: [] })],
  ],
  deleteProject: [[['project-1'], 'DELETE projects/project-1']],
  leaveProject: [[['project-1'], 'POST projects/leave-project/project-1']],
  updateProjectUser: [
    [[{ id: 5, default_user_rate: 62.5 }], 'PUT project_users/5', json({ id: 5, default_user_rate: 62.5 })],
    [[{ id: 5, default_user_rate: null }], 'PUT project_users/5', json({ id: 5, default_user_rate: null })],
  ],
  uploadAsanaJson: [
    [[file('asana.json'), 'project-1'], 'POST upload-asana-json/project-1', multipart({ file: 'asana.json' })],
  ],
  downloadProjectCsv: [[['project-1'], 'GET load-project-csv/project-1']],
});
