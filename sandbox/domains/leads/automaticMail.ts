/*
 * Builds the finished mail for a sequence step, or returns undefined as soon as something is
 * missing. The lead's address is checked first; then subject and body are filled from the lead,
 * its company, the sender's name and a matching creative.
 */
import { fillTemplate, openPlaceholders } from '#core/lib/leads/fillTemplate.ts';
import type { CadenceStep } from '#core/records/lead.ts';
import type { Mail } from '../../call.ts';
import type { Records } from '../../records.ts';
import { isOneAddress } from '../accounts/accounts.ts';
import type { LeadRow } from './leadRecords.ts';

/** What a sequence mails to a lead by itself for a step. None where somebody has to look at it first. */
export function automaticMail(step: CadenceStep, lead: LeadRow, records: Records): Omit<Mail, 'sent_at'> | undefined {
  const { email, company_id, ad_creative } = lead;
  if (!email || !isOneAddress(email)) return undefined;
  const company = records.companies.find(({ id }) => id === company_id)!;
  // The sender is the company's primary owner; without such a user the company's own name stands
  // in.
  const from = records.companyUsers.find(({ id }) => id === company.primary_owner_id)?.name ?? company.name;
  const creative = records.creatives.find((row) => row.company_id === company_id && row.name === ad_creative);
  const fill = (template: string | null) =>
    fillTemplate(template, { ...lead, my_company: company.name }, from, creative);
  // A missing or blank subject falls back to the step's label.
  const [subject, text] = [fill(step.subject?.trim() || step.label), fill(step.body)];
  // Both parts need visible text and no placeholder left open; one failing part holds back the
  // whole mail.
  const isWhole = [subject, text].every((part) => part.trim() && openPlaceholders(part).length === 0);
  return isWhole ? { from, to: email, subject, text } : undefined;
}
