import type { PastedField, PastedLead } from '#core/crm/parsePastedLead.ts';
import type { LeadStage } from '#core/records/lead.ts';
import type { NewLead } from '#core/services/leads.ts';
import type { FormPart } from '#ui/forms/formChanges.ts';

/** A new lead as it is typed in. */
export interface NewLeadForm extends Omit<NewLead, 'cadence_day'> {
  readonly cadence_day: string;
}

export const BLANK_LEAD: NewLeadForm = {
  name: '',
  company_name: '',
  email: '',
  phone: '',
  website: '',
  city: '',
  timezone: '',
  status: 'lead',
  source: 'manual',
  source_detail: '',
  ad_set: '',
  ad_creative: '',
  cadence_id: '',
  cadence_day: '1',
  notes: '',
};

/** Somebody who is added has hardly been spoken to: that stage comes later. */
export const FIRST_STAGES: readonly LeadStage[] = ['prospect', 'lead', 'qualified'];

const CHOSEN: readonly (keyof NewLeadForm)[] = ['status', 'source', 'cadence_id', 'cadence_day'];

export const LEAD_PARTS: readonly FormPart<NewLeadForm>[] = (Object.keys(BLANK_LEAD) as (keyof NewLeadForm)[]).map(
  (field) => ({ label: field, fields: [field], ...(CHOSEN.includes(field) && { words: () => '' }) }),
);

/** What a pasted notification adds to a form: what was filled in already stays, and its message goes below the notes. */
export function takeOver(form: NewLeadForm, found: PastedLead): Partial<NewLeadForm> {
  const free = Object.entries(found).filter(([field]) => !form[field as PastedField].trim());
  const { notes: message = '' } = found;
  const isNew = form.notes.trim() !== '' && !form.notes.includes(message); // the same may be pasted twice
  return {
    ...Object.fromEntries(free),
    ...(isNew && { notes: `${form.notes.trimEnd()}\n\n${message}` }),
    ...(form.source === 'manual' && { source: 'form' }),
  };
}

/** The day of the sequence that was typed; none where it is no such day. */
export function readSequenceDay(typed: string): number | undefined {
  const day = Number(typed);
  return Number.isInteger(day) && day >= 1 && day <= 365 ? day : undefined;
}
