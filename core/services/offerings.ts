/*
 * Lists, creates, changes and deletes offerings through the shared `api` client. Only the list
 * states the shape of its answer.
 */
import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import { type Offering, offering } from '../records/contract.ts';
import { list } from '../records/record.ts';

interface OfferingsToList {
  readonly includeArchived?: boolean;
  readonly signal?: AbortSignal;
}

/** The terms of an offering. */
export type OfferingTerms = Omit<Offering, 'id' | 'status'>;

/** Those on offer, and on demand those that were. */
export function listOfferings({ includeArchived = false, signal }: OfferingsToList = {}) {
  // The flag is sent as 1 or left out, never as false: `listOfferings()` asks with {},
  // `includeArchived: true` with { include_archived: 1 }.
  return api
    .expecting({ offerings: list(offering) })
    .get('offerings', includeArchived ? { include_archived: 1 } : {}, signal);
}

/**
 * `OfferingTerms` has no `status`, so a new offering can't be given one here; `updateOffering`
 * accepts it.
 */
export function createOffering(terms: Partial<OfferingTerms> & Pick<OfferingTerms, 'name' | 'type'>) {
  return api.post('offerings', terms, jsonBody);
}

export function updateOffering(id: Offering['id'], changes: Partial<Omit<Offering, 'id'>>) {
  return api.put(apiPath`offerings/${id}`, changes, jsonBody);
}

export function deleteOffering(id: Offering['id']) {
  return api.delete(apiPath`offerings/${id}`);
}
