import type { ProjectRow } from './projectRecords.ts';

/** A project as it begins: nothing of it is decided. */
export const blankProject = (id: string, owner_company_id: number, created_at: string): ProjectRow => ({
  id,
  name: '',
  acronym: null,
  url: null,
  color: null,
  status: 'open',
  description: null,
  client_id: null,
  owner_company_id,
  default_client_rate: null,
  default_task_owner: null,
  due_at: null,
  estimate: null,
  status_list: '',
  inbound_email: `${id.slice(0, 8)}-tasks@in.northlight.example`,
  created_at,
  deleted_at: null,
});
