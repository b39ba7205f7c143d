import * as companies from '../companies.ts';
import { form, json, sends } from './sends.ts';

const company = {
  name: 'Lee & Co',
  acronym: 'LC',
  address1: '1 Mill Lane',
  address2: '',
  country: 'UK',
  city: 'York',
  state: '',
  zip: 'YO1',
  phone: '+44 1',
  tax: 'GB 5',
};
const information = {
  name: 'Lee & Co',
  legal_name: 'Lee & Co Ltd',
  acronym: 'LC',
  representative_name: 'Ann',
  address1: '1 Mill Lane',
  address2: '',
  city: 'York',
  state: '',
  zip: 'YO1',
  country: 'UK',
  phone: '+44 1',
  invoice_email: 'pay@demo.test',
  tax_id: 'GB 5',
};
const invoiceSettings = {
  legal_name: 'Lee & Co Ltd',
  tax_id: 'GB 5',
  fullname: 'Ann Lee',
  address1: '1 Mill Lane',
  city: 'York',
  state: '',
  zip: 'YO1',
  phone: '+44 1',
  invoice_email: 'pay@demo.test',
  payment_method: 'Check\nor transfer',
};

export const requests = sends(companies, {
  getMyCompanies: [[[], 'GET get_my_companies']],
  createCompany: [[[company], 'POST company', form(company)]],
  setCurrentCompany: [[[101], 'POST set-current-company/101']],
  updateCompanyInformation: [[[information], 'PUT company-information', json(information)]],
  getCompanySettings: [[[], 'GET company-settings']],
  saveCompanySettings: [
    [[{ timezone: '' }], 'PUT company-settings', json({ settings: { timezone: '' } })],
    [
      [{ vault_enabled: false, ai_time_multiplier: 0.5 }],
      'PUT company-settings',
      json({ settings: { vault_enabled: false, ai_time_multiplier: 0.5 } }),
    ],
  ],
  getStorageUsage: [[[], 'GET company/storage-usage']],
  downloadAccountData: [[[], 'GET company/export-data']],
  updateCompanyStatus: [
    [[101, 1], 'PUT company_status_update', form({ id: '101', status: '1' })],
    [[101, 0], 'PUT company_status_update', form({ id: '101', status: '0' })],
  ],
  setCompanyLogo: [[[101, 'a/logo & mark.png'], 'PUT companies/101/logo', form({ logo: 'a/logo & mark.png' })]],
  saveInvoiceSettings: [[[101, invoiceSettings], 'PUT companies/101/invoice-settings', form(invoiceSettings)]],
  loadAllAccounts: [[[], 'GET load-all-accounts']],
});
