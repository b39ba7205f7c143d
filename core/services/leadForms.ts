/*
 * Reads and writes lead forms and ad creatives through the shared `api` client, and builds the
 * address that a form on the company's site posts to. The two lists hand `api.expecting` the shape
 * of their answer; the writes name none, so they promise callers no stored record.
 */
import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import { type Creative, creative, type LeadForm, leadForm } from '../records/lead.ts';
import { list } from '../records/record.ts';
import { settings, wholeAddress } from '../settings.ts';

/** Where a form on the company's own site posts to. */
export const intakeUrl = (key: LeadForm['key']): string =>
  `${wholeAddress(settings.API_BASE).replace(/\/+$/, '')}/api/${apiPath`crm/intake/${key}`}`;

export function listLeadForms(signal?: AbortSignal) {
  return api.expecting({ forms: list(leadForm) }).get('crm/forms', {}, signal);
}

export function createLeadForm(name: string) {
  return api.post('crm/forms', { name }, jsonBody);
}

/**
 * The type admits `enabled` alone, so a form can't be renamed through here.
 */
export function updateLeadForm(id: LeadForm['id'], changes: Pick<LeadForm, 'enabled'>) {
  return api.put(apiPath`crm/forms/${id}`, changes, jsonBody);
}

export function deleteLeadForm(id: LeadForm['id']) {
  return api.delete(apiPath`crm/forms/${id}`);
}

/** The ads that have brought leads in. */
export function listCreatives(signal?: AbortSignal) {
  return api.expecting({ creatives: list(creative) }).get('crm/creatives', {}, signal);
}

/**
 * The path holds no id: all three fields travel in the body, and none may be left out.
 */
export function saveCreative(
  saved: Pick<Creative, 'name'> & { readonly headline: string; readonly image_url: string },
) {
  return api.put('crm/creatives', saved, jsonBody);
}
