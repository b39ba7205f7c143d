import type { Company } from '#core/records/company.ts';
import { MY_COMPANY_ID } from './person.ts';

export function sampleCompany(fields: Partial<Company> = {}): Company {
  return {
    id: MY_COMPANY_ID,
    name: 'Northlight Studio',
    legal_name: null,
    acronym: null,
    representative_name: null,
    address1: null,
    address2: null,
    city: null,
    state: null,
    zip: null,
    country: null,
    phone: null,
    invoice_email: null,
    tax_id: null,
    logo: null,
    payment_method: null,
    ...fields,
  };
}
