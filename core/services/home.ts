import { api } from '../api/ApiClient.ts';
import type { OwnerSummary } from '../records/ownerSummary.ts';

export function getOwnerSummary() {
  return api.get<OwnerSummary>('home/owner-summary');
}
