import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import type { ServiceResult } from '../records/result.ts';
import type { ApiKey } from '../records/settings.ts';

export function getApiTokens(): Promise<ServiceResult<{ tokens: ApiKey[] }>> {
  return api.get('user/api-tokens');
}

/** Answers the key itself, which the server never tells again. */
export function createApiToken(name: string): Promise<ServiceResult<{ token: string; name: string }>> {
  return api.post('user/api-tokens', { name }, jsonBody);
}

export function deleteApiToken(id: number): Promise<ServiceResult> {
  return api.delete(apiPath`user/api-tokens/${id}`);
}
