import { ownRefusal } from '#core/api/ownRefusal.ts';
import { isRemovedStatus } from '#core/crm/leadStages.ts';
import { newestLead } from '#core/crm/newestLead.ts';
import { takeLead } from '#core/crm/takenLeads.ts';
import { countSequenceDay } from '#core/lib/leads/sequenceDays.ts';
import { dayIn } from '#core/lib/time.ts';
import type { Lead } from '#core/records/lead.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { setLeadCadenceDay, startLeadCadence, updateLead } from '#core/services/leads.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';

const dayOf = ({ cadence_started_on }: Lead) => countSequenceDay(cadence_started_on, dayIn(0)) ?? 1;

/**
 * Gives what brings a lead back to where it stood `before` it was taken off its sequence, or got the status `stopped`: to
 * its stage, its sequence, and the day of that. What others have changed since stays. May be called again after a failure.
 */
export function undoStop(before: Lead, stopped?: Lead['status']): () => Promise<ServiceResult<object>> {
  const { id, cadence_id } = before;
  let isStarted = false;

  async function bringBack(): Promise<ServiceResult<object>> {
    const newest = await newestLead(id);
    if (!newest.success) return newest;
    let { lead } = newest;
    if (stopped && lead.status === stopped) {
      const staged = await updateLead(id, { status: before.status });
      if (!staged.success) return staged;
      lead = staged.lead;
      takeLead(lead);
    }
    if (!cadence_id) return { success: true };
    if (isRemovedStatus(lead.status)) return ownRefusal('Somebody has taken this lead off the list since.');
    if (!lead.cadence_id) {
      const started = await startLeadCadence(id, cadence_id);
      if (!started.success) return started;
      lead = started.lead;
      isStarted = true;
      takeLead(lead);
    }
    if (!isStarted || dayOf(lead) === dayOf(before)) return { success: true };
    const moved = await setLeadCadenceDay(id, dayOf(before));
    if (!moved.success) return moved;
    const last = await newestLead(id);
    if (last.success) takeLead(last.lead);
    return { success: true };
  }
  return () => inOwnTurn(`lead ${id}`, bringBack);
}
