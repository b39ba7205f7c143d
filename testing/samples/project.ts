import type { Project, ProjectResource } from '#core/records/project.ts';
import { MY_COMPANY_ID } from './person.ts';

/** An open project of the company's own, without a client. */
export function sampleProject(fields: Partial<Project> = {}): Project {
  return {
    id: 'p1',
    name: 'Trail Finder',
    acronym: null,
    url: null,
    color: null,
    status: 'open',
    description: null,
    client_id: null,
    client_company_id: null,
    billable_client_id: null,
    client_name: null,
    client_color: null,
    client_status: null,
    owner_company_id: MY_COMPANY_ID,
    owner_company_name: 'Northlight Studio',
    default_client_rate: null,
    default_task_owner: null,
    due_at: null,
    estimate: null,
    status_list: '',
    users: [],
    files: [],
    resources: [],
    tags: [],
    billing_chain: [],
    active_contracts: [],
    new_task_count: 0,
    ...fields,
  };
}

/** A file of a project or a task. */
export function sampleResource(fields: Partial<ProjectResource> = {}): ProjectResource {
  const { id = 1, name = 'brief.pdf' } = fields;
  return {
    id,
    name,
    type: 'application/pdf',
    filename: name,
    file_path: name,
    url: null,
    label: null,
    body: null,
    description: null,
    instructions: null,
    preview: null,
    resource_type: 'file',
    sort_order: id,
    is_featured: false,
    created_at: '2024-03-01 09:00:00',
    ...fields,
  };
}
