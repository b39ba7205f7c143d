/*
 * Pairs calls of the `apiTokens` service with the method, path and body they should send.
 */
import * as apiTokens from '../apiTokens.ts';
import { json, sends } from './sends.ts';

export const requests = sends(apiTokens, {
  getApiTokens: [[[], 'GET user/api-tokens']],
  createApiToken: [[['Build & ship'], 'POST user/api-tokens', json({ name: 'Build & ship' })]],
  deleteApiToken: [[[4], 'DELETE user/api-tokens/4']],
});
