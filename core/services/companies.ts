import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { repeatable } from '../api/repeatable.ts';
import { apiPath } from '../lib/apiPath.ts';
import type { Id } from '../lib/sameId.ts';
import {
  account,
  type Company,
  company,
  type CompanyFeature,
  type CompanySettings,
  companySettings,
  storageUsage,
} from '../records/company.ts';
import { answer, list, maybe, needed } from '../records/record.ts';
import type { ServiceResult } from '../records/result.ts';

type Written<Field extends string> = Readonly<Record<Field, string>>;

/** Fields that are left out stay as they are. */
type Corrected<Field extends string> = Partial<Written<Field>>;

/** The person's companies, and the one in which he or she works now. */
export function getMyCompanies(signal?: AbortSignal) {
  return api
    .expecting<{ readonly companies: readonly Company[]; readonly current_company_id: Id | null }>({
      companies: list(company),
    })
    .get('get_my_companies', {}, signal);
}

export function createCompany(
  founded: Written<
    'name' | 'acronym' | 'address1' | 'address2' | 'country' | 'city' | 'state' | 'zip' | 'phone' | 'tax'
  >,
) {
  return api.post('company', founded);
}

/** From then on the server answers every request for that company, so reload the page. */
export function setCurrentCompany(id: Company['id']) {
  return repeatable(() => api.post(apiPath`set-current-company/${id}`));
}

export function updateCompanyInformation(
  information: Corrected<
    | 'name'
    | 'legal_name'
    | 'acronym'
    | 'representative_name'
    | 'address1'
    | 'address2'
    | 'city'
    | 'state'
    | 'zip'
    | 'country'
    | 'phone'
    | 'invoice_email'
    | 'tax_id'
  >,
) {
  return api.expecting({ company: maybe(company) }).put('company-information', information, jsonBody);
}

export const featureSettings = answer<{
  readonly allowedFeatures: readonly CompanyFeature[];
  /** None while the company has set nothing. */
  readonly companySettings?: CompanySettings;
}>({ allowedFeatures: needed, companySettings: maybe(companySettings) });

export function getCompanySettings(signal?: AbortSignal) {
  return api.expecting(featureSettings).get('company-settings', {}, signal);
}

/** Saves the settings that are given; the others stay. */
export function saveCompanySettings(settings: CompanySettings) {
  return repeatable(() => api.put('company-settings', { settings }, jsonBody));
}

export function getStorageUsage(signal?: AbortSignal) {
  return api.expecting(storageUsage).get('company/storage-usage', {}, signal);
}

/** Saves all data of the company as a file. Throws when it fails, with the text to show. */
export function downloadAccountData(): Promise<ServiceResult> {
  return api.downloadAccountData();
}

/** Lets a company in or shuts it out. For operators. */
export function updateCompanyStatus(companyId: Company['id'], status: 0 | 1) {
  return repeatable(() => api.put('company_status_update', { id: companyId, status }));
}

/** `logo` is the path of the uploaded picture. */
export function setCompanyLogo(companyId: Company['id'], logo: string) {
  return api.put(apiPath`companies/${companyId}/logo`, { logo });
}

/** Saves what the company's invoices print about it. */
export function saveInvoiceSettings(
  companyId: Company['id'],
  printed: Corrected<
    | 'legal_name'
    | 'tax_id'
    | 'fullname'
    | 'address1'
    | 'city'
    | 'state'
    | 'zip'
    | 'phone'
    | 'invoice_email'
    | 'payment_method'
  >,
) {
  return api.put(apiPath`companies/${companyId}/invoice-settings`, printed);
}

/** Every company of this deployment. For operators. */
export function loadAllAccounts(signal?: AbortSignal) {
  return api.expecting({ accounts: list(account) }).get('load-all-accounts', {}, signal);
}
