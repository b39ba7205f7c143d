/*
 * Manages the integrations of a project through `authorizedFetch`. The list and the creation yield
 * whole integrations, and their `id` is what the calls for changing, deleting, testing, statistics
 * and logs take. Where an answer's content matters, `expecting` names its shape; changing and
 * deleting name none, so callers should rely only on whether they succeeded.
 */
import { authorizedFetch } from '../api/authorizedFetch.ts';
import { apiPath } from '../lib/apiPath.ts';
import {
  type FieldMapping,
  type IntegrationLogEntry,
  integrationLogEntry,
  type IntegrationOptions,
  type IntegrationStats,
  integrationStats,
  type ProjectIntegration,
  projectIntegration,
} from '../records/integration.ts';
import type { Project } from '../records/project.ts';
import { answer, list, maybe, neededText, record } from '../records/record.ts';
import type { ServiceResult } from '../records/result.ts';

/**
 * Picked from `ProjectIntegration` so that the field types stay in step with what is read back.
 * Mappings and settings are both required here, and the object is sent unchanged as the body.
 */
export interface NewIntegration extends Pick<ProjectIntegration, 'project_id' | 'name' | 'type'> {
  readonly field_mappings: FieldMapping;
  readonly settings: IntegrationOptions;
}

export interface Integrations {
  readonly integrations: readonly ProjectIntegration[];
}
interface Created {
  readonly integration: ProjectIntegration;
}
interface Test {
  readonly curl_example: string;
}
interface Stats {
  readonly stats: IntegrationStats;
}
/**
 * Both `logs` and its `data` may be missing without making the answer a failure, so read the
 * entries as `logs?.data ?? []`.
 */
interface Logs {
  readonly logs?: LogPage;
}
interface LogPage {
  readonly data?: readonly IntegrationLogEntry[];
}

/** Through what outside systems create tasks in a project. For owners. */
export function getIntegrations(projectId: Project['id']): Promise<ServiceResult<Integrations>> {
  return authorizedFetch({
    url: apiPath`/projects/${projectId}/integrations`,
    expecting: answer<Integrations>({
      integrations: list(projectIntegration),
    }),
  });
}

export function createIntegration(integration: NewIntegration): Promise<ServiceResult<Created>> {
  return authorizedFetch({
    url: '/integrations',
    method: 'POST',
    data: integration,
    expecting: answer<Created>({ integration: projectIntegration }),
  });
}

/**
 * Only the fields present in `changes` are sent: `{ is_active: false }` says nothing about the
 * mappings. The type leaves out name, type, project and settings, so those can't be changed
 * through this call.
 */
export function updateIntegration(
  id: ProjectIntegration['id'],
  changes: Partial<Pick<ProjectIntegration, 'is_active' | 'field_mappings'>>,
) {
  return authorizedFetch({ url: apiPath`/integrations/${id}`, method: 'PUT', data: changes });
}

export function deleteIntegration(id: ProjectIntegration['id']) {
  return authorizedFetch({ url: apiPath`/integrations/${id}`, method: 'DELETE' });
}

/** Answers the new key. The former one is refused from now on. */
export function regenerateIntegrationKey(id: ProjectIntegration['id']) {
  // Just the key is expected back, not the whole integration. A caller that holds the integration
  // has to put the new `api_key` into its own copy, or it goes on showing one that is refused.
  return authorizedFetch({
    url: apiPath`/integrations/${id}/regenerate-key`,
    method: 'POST',
    expecting: answer<Pick<ProjectIntegration, 'api_key'>>({ api_key: neededText }),
  });
}

/** Answers a command that posts a sample, with the key. */
export function testIntegration(id: ProjectIntegration['id']): Promise<ServiceResult<Test>> {
  return authorizedFetch({
    url: apiPath`/integrations/${id}/test`,
    method: 'POST',
    expecting: answer<Test>({ curl_example: neededText }),
  });
}

export function getIntegrationStats(id: ProjectIntegration['id']): Promise<ServiceResult<Stats>> {
  return authorizedFetch({
    url: apiPath`/integrations/${id}/stats`,
    expecting: answer<Stats>({ stats: integrationStats }),
  });
}

/** The requests that came in, the latest first. */
export function getIntegrationLogs(id: ProjectIntegration['id']): Promise<ServiceResult<Logs>> {
  // The entries sit two levels down, in `logs.data`, and each level is wrapped in `maybe` of its
  // own.
  return authorizedFetch({
    url: apiPath`/integrations/${id}/logs`,
    expecting: answer<Logs>({ logs: maybe(record<LogPage>({ data: maybe(list(integrationLogEntry)) })) }),
  });
}
