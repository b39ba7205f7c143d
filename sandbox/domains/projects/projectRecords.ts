import type { FieldMapping, IntegrationLogEntry, ProjectIntegration } from '#core/records/integration.ts';
import type { Project, ProjectResource, ProjectUser } from '#core/records/project.ts';
import type { Tag } from '#core/records/tag.ts';

export interface ProjectRow extends Pick<
  Project,
  | 'id'
  | 'name'
  | 'acronym'
  | 'url'
  | 'color'
  | 'status'
  | 'description'
  | 'client_id'
  | 'owner_company_id'
  | 'default_client_rate'
  | 'default_task_owner'
  | 'due_at'
  | 'estimate'
  | 'status_list'
> {
  /** Mails sent there become tasks. */
  readonly inbound_email: string;
  readonly created_at: string;
  /** Its name stays with the time that was tracked for it, and on invoices. */
  readonly deleted_at: string | null;
}

export type ProjectUserRow = ProjectUser & { readonly project_id: string };

export type ProjectResourceRow = ProjectResource & { readonly project_id: string };

export interface IntegrationRow extends Omit<
  ProjectIntegration,
  'webhook_url' | 'requests_count' | 'last_request_at' | 'field_mappings'
> {
  readonly field_mappings: FieldMapping;
}

export type IntegrationLogRow = Omit<IntegrationLogEntry, 'response_data'> & {
  readonly integration_id: number;
  /** The task that the request made. */
  readonly task_id: string | null;
};

export interface ProjectRecords {
  projects: ProjectRow[];
  projectUsers: ProjectUserRow[];
  tags: Tag[];
  /** Files, links and notes. */
  projectResources: ProjectResourceRow[];
  integrations: IntegrationRow[];
  integrationLog: IntegrationLogRow[];
}
