import { api } from '../api/ApiClient.ts';
import type { OwnerSummary } from '../records/ownerSummary.ts';

export function getOwnerSummary(signal?: AbortSignal) {
  return api.get<OwnerSummary>('home/owner-summary', {}, signal);
}
