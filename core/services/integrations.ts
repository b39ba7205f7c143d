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

export interface NewIntegration extends Pick<ProjectIntegration, 'project_id' | 'name' | 'type'> {
  readonly field_mappings: FieldMapping;
  readonly settings: IntegrationOptions;
}

/** Through what outside systems create tasks in a project. For owners. */
export function getIntegrations(projectId: Project['id']) {
  return authorizedFetch({
    url: apiPath`/projects/${projectId}/integrations`,
    expecting: answer<{ readonly integrations: readonly ProjectIntegration[] }>({
      integrations: list(projectIntegration),
    }),
  });
}

export function createIntegration(integration: NewIntegration) {
  return authorizedFetch({
    url: '/integrations',
    method: 'POST',
    data: integration,
    expecting: answer<{ readonly integration: ProjectIntegration }>({ integration: projectIntegration }),
  });
}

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
  return authorizedFetch({
    url: apiPath`/integrations/${id}/regenerate-key`,
    method: 'POST',
    expecting: answer<Pick<ProjectIntegration, 'api_key'>>({ api_key: neededText }),
  });
}

/** Answers a command that posts a sample, with the key. */
export function testIntegration(id: ProjectIntegration['id']) {
  return authorizedFetch({
    url: apiPath`/integrations/${id}/test`,
    method: 'POST',
    expecting: answer<{ readonly curl_example: string }>({ curl_example: neededText }),
  });
}

export function getIntegrationStats(id: ProjectIntegration['id']) {
  return authorizedFetch({
    url: apiPath`/integrations/${id}/stats`,
    expecting: answer<{ readonly stats: IntegrationStats }>({ stats: integrationStats }),
  });
}

/** The requests that came in, the latest first. */
export function getIntegrationLogs(id: ProjectIntegration['id']) {
  return authorizedFetch({
    url: apiPath`/integrations/${id}/logs`,
    expecting: answer<{ readonly logs?: { readonly data?: readonly IntegrationLogEntry[] } }>({
      logs: maybe(
        record<{ readonly data?: readonly IntegrationLogEntry[] }>({ data: maybe(list(integrationLogEntry)) }),
      ),
    }),
  });
}
