import { api } from '../api/ApiClient.ts';
import { homeSummary, ownerSummary } from '../records/ownerSummary.ts';

export function getOwnerSummary(signal?: AbortSignal) {
  return api.expecting(ownerSummary).get('home/owner-summary', {}, signal);
}

/** What clients owe past its date, for owners. */
export function getHomeSummary(signal?: AbortSignal) {
  return api.expecting(homeSummary).get('me/home-summary', {}, signal);
}
