import type { ListedCompany } from '#core/records/operator.ts';

/** Rows outlive their company. */
export const companyName = ({ company, company_id }: ListedCompany) => company || `Company #${company_id ?? '?'}`;
