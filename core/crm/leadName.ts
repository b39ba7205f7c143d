import { withoutDirectionMarks } from '../lib/withoutDirectionMarks.ts';
import type { Lead } from '../records/lead.ts';

type Named = Pick<Lead, 'name' | 'company_name'>;

/** What a lead is called: the company, else the person. Strangers choose it, and it stands in our sentences. */
export const leadTitle = ({ company_name, name }: Named, nameless = 'Unnamed'): string =>
  withoutDirectionMarks(company_name || name || '') || nameless;

/** The person, where the company is the title. */
export const leadPerson = ({ company_name, name }: Named): string => (company_name && name) || '';
