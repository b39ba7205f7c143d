import type { Company } from '#core/records/company.ts';
import type { updateCompanyInformation } from '#core/services/companies.ts';

export type CompanyInformation = Required<Parameters<typeof updateCompanyInformation>[0]>;

interface InformationField {
  readonly name: keyof CompanyInformation;
  readonly label: string;
  readonly type?: 'email';
}

export const COMPANY_INFORMATION_FIELDS: readonly InformationField[] = [
  { name: 'name', label: 'Company name' },
  { name: 'legal_name', label: 'Legal name' },
  { name: 'acronym', label: 'Acronym' },
  { name: 'representative_name', label: 'Representative' },
  { name: 'address1', label: 'Address' },
  { name: 'address2', label: 'Address line 2' },
  { name: 'city', label: 'City' },
  { name: 'state', label: 'State' },
  { name: 'zip', label: 'Postcode' },
  { name: 'country', label: 'Country' },
  { name: 'phone', label: 'Phone' },
  { name: 'invoice_email', label: 'Invoice email', type: 'email' },
  { name: 'tax_id', label: 'Tax ID' },
];

export const INFORMATION_PARTS = COMPANY_INFORMATION_FIELDS.map(({ name, label }) => ({ label, fields: [name] }));

/** What the form holds of a company. */
export const toInformation = (company: Company) =>
  Object.fromEntries(COMPANY_INFORMATION_FIELDS.map(({ name }) => [name, company[name] ?? ''])) as CompanyInformation;
