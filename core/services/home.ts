import { api } from '../api/ApiClient.ts';
import { ownerSummary } from '../records/ownerSummary.ts';

export function getOwnerSummary(signal?: AbortSignal) {
  return api.expecting(ownerSummary).get('home/owner-summary', {}, signal);
}
