import type { Days } from '../../daysFrom.ts';
import type { Records } from '../../records.ts';
import { nextId } from '../../rows.ts';
import { newCompany } from './newCompany.ts';

/** Adds companies that nobody of the demo belongs to until there are so many. */
export function addCompanies(records: Records, count: number, days: Days): void {
  const added = Math.max(0, count - records.companies.length);
  const first = nextId(records.companies);
  for (let at = 0; at < added; at++) {
    const company = newCompany(first + at, `Studio ${at + 1}`, days.at(-1 - (at % 700)));
    records.companies.push({ ...company, is_active: at % 9 !== 0 });
  }
}
