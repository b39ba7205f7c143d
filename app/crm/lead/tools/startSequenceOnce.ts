import { createOnce } from '#core/api/createOnce.ts';
import { newestLead } from '#core/crm/newestLead.ts';
import type { Cadence, Lead } from '#core/records/lead.ts';
import { startLeadCadence } from '#core/services/leads.ts';

interface Start {
  readonly id: Lead['id'];
  readonly cadenceId: Cadence['id'];
}

/** Puts a lead on a sequence once, though the answer to a try may be lost: another start would ask for all steps again. */
export const startSequenceOnce = () =>
  createOnce(
    ({ id, cadenceId }: Start) => startLeadCadence(id, cadenceId),
    async (_sent, { id, cadenceId }) => {
      const newest = await newestLead(id);
      return newest.success && newest.lead.cadence_id !== cadenceId ? undefined : newest;
    },
  );
