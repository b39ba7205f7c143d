import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import { type Client, claim, claimOffer } from '../records/client.ts';
import type { ServiceResult } from '../records/result.ts';

/** What the person has to do first, or before they sign in to their company. Not every server asks for more than an account. */
type Needs = { needs_account: boolean; needs_sign_in?: boolean; needs_new_password?: boolean };

/** Offers a client to take over the company that is kept for it. */
export function sendClaimInvite(clientId: Client['id'], email: string) {
  return api.post(apiPath`clients/${clientId}/claim-invite`, { email }, jsonBody);
}

export function getClaimInvite(clientId: Client['id'], signal?: AbortSignal) {
  return api.expecting(claimOffer).get(apiPath`clients/${clientId}/claim-invite`, {}, signal);
}

export function cancelClaimInvite(clientId: Client['id']) {
  return api.delete(apiPath`clients/${clientId}/claim-invite`);
}

/** The offer behind a claim link. */
export function getClaim(token: string, signal?: AbortSignal) {
  return api.expecting(claim).get(apiPath`claim/${token}`, {}, signal);
}

/** Takes the company over, unless the person `needs` something first; `message` says what. */
export function claimWorkspace(token: string): Promise<ServiceResult<Needs, Needs>> {
  return api.expecting<Needs>({ needs_account: false }).post(apiPath`claim/${token}`, {}, jsonBody);
}
