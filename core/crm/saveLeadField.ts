import type { Lead } from '../records/lead.ts';
import type { ServiceFailure, ServiceResult } from '../records/result.ts';
import { updateLead } from '../services/leads.ts';
import { registerPersonalState } from '../session/personalState.ts';
import { saveTypedText } from '../session/saveTypedText.ts';
import { typedText } from '../session/typedText.ts';
import { placeOf, unsentKinds } from '../session/unsentKinds.ts';
import { leadEdits } from './leadEdits.ts';
import { newestLead } from './newestLead.ts';
import { takeLead } from './takenLeads.ts';

/** What people type of a lead, with the day and time of a promise; all else is chosen. */
export type LeadTextField = keyof typeof unsentKinds.leadField.name;
const FIELDS = Object.keys(unsentKinds.leadField.name) as readonly LeadTextField[];

/** Where the last save failed, and why. */
export const failedFields = new Map<string, ServiceFailure>();
registerPersonalState(() => failedFields.clear());

export const placeOfField = (id: Lead['id'], field: LeadTextField) => placeOf('leadField', id, field);

/** What a lead says there, as its field shows it. Some servers add seconds to a time. */
export const leadText = (lead: Lead, field: LeadTextField): string =>
  (field === 'next_activity_time' ? lead[field]?.slice(0, 5) : lead[field]) ?? '';

/** Whether something is typed of a lead that the server doesn't have. */
export const hasTypedFields = (id: Lead['id']): boolean =>
  FIELDS.some((field) => typedText.read(placeOfField(id, field)) !== undefined);

/**
 * Shows and saves what is typed of a lead, unless somebody else has changed that text meanwhile. Resolves to what the
 * server says then; what isn't saved stays typed.
 */
export async function saveLeadField(id: Lead['id'], field: LeadTextField): Promise<ServiceResult<{ text: string }>> {
  const place = placeOfField(id, field);
  let newest: Lead | undefined;
  const answer = await leadEdits
    .addEdit(id, { [field]: typedText.read(place)?.text.trim() || null })
    .save<ServiceResult<{ text: string }>>(
      () =>
        saveTypedText(
          place,
          async () => {
            const loaded = await newestLead(id);
            if (!loaded.success) return loaded;
            newest = loaded.lead;
            return { success: true, text: leadText(newest, field) };
          },
          async (text) => {
            const saved = await updateLead(id, { [field]: text });
            if (saved.success) newest = saved.lead;
            return saved;
          },
        ),
      () => {
        takeLead(newest!);
        return newest;
      },
    );
  if (answer.success) failedFields.delete(place);
  else failedFields.set(place, answer);
  return answer;
}
