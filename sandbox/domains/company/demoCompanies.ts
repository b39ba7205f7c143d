import type { Days } from '../../daysFrom.ts';
import { AGENCY, SECOND_COMPANY, who } from '../../demoIds.ts';
import type { CompanyRecords, CompanyRow } from './companyRecords.ts';
import { DEFAULT_STATUSES } from './defaultStatuses.ts';
import { newCompany } from './newCompany.ts';

export function demoCompanies(days: Days): CompanyRecords {
  const company = (id: number, name: string, fields: Partial<CompanyRow>): CompanyRow => ({
    ...newCompany(id, name, days.at(-200)),
    ...fields,
  });
  return {
    companies: [
      company(AGENCY, 'Northlight Studio', {
        legal_name: 'Northlight Studio LLC',
        acronym: 'NOR',
        representative_name: 'Mara Lindqvist',
        address1: '14 Lantern Street',
        address2: 'Second floor',
        city: 'Easthaven',
        state: 'ME',
        zip: '04999',
        country: 'United States',
        phone: '(207) 555-0100',
        invoice_email: 'billing@northlight.example',
        tax_id: '00-1234567',
        payment_method: 'ACH or check',
        logo: 'demo/northlight-logo.png',
        created_at: days.at(-900),
        primary_owner_id: who.mara,
        settings: {
          job_board_enabled: true,
          commitments_enabled: true,
          vault_enabled: true,
          crm_enabled: true,
          timezone: days.zone,
          base_language: 'en',
        },
        // One status that tasks still have, but that nobody can choose any more.
        statuses: DEFAULT_STATUSES.map((row) => (row.value === 'published' ? { ...row, visible: false } : row)),
      }),
      // Newly made: nothing decided and nobody invited.
      company(SECOND_COMPANY, 'Fjord & Fern', { created_at: days.at(-12), primary_owner_id: 1101 }),
      company(201, 'Kestrel Outdoors', { acronym: 'KES', kept_by_company_id: AGENCY }),
      company(202, 'Fennimore Dental', { acronym: 'FEN', kept_by_company_id: AGENCY, created_at: days.at(-3) }),
    ],
  };
}
