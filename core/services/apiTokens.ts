import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import { list, needed } from '../records/record.ts';
import { apiKey } from '../records/settings.ts';

export function getApiTokens(signal?: AbortSignal) {
  return api.expecting({ tokens: list(apiKey) }).get('user/api-tokens', {}, signal);
}

/** Answers the key itself, which the server never tells again. */
export function createApiToken(name: string) {
  return api
    .expecting<{ token: string; name: string }>({ token: needed, name })
    .post('user/api-tokens', { name }, jsonBody);
}

export function deleteApiToken(id: number) {
  return api.delete(apiPath`user/api-tokens/${id}`);
}
