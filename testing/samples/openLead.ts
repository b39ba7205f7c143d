import type { OpenLead } from '#app/crm/lead/useOpenLead.ts';
import { sampleLead } from './lead.ts';

/** A lead as its dialog hands it to its parts, without a history. */
export const sampleOpenLead = (fields: Partial<OpenLead> = {}): OpenLead => ({
  lead: sampleLead(),
  activities: [],
  creative: null,
  isSuppressed: false,
  sender: 'Mara Lindqvist',
  country: null,
  reload: async () => {},
  take: () => {},
  change: async () => true,
  ...fields,
});
