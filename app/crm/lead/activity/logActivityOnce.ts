import { createOnce, keptAsText, type Unanswered } from '#core/api/createOnce.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { newestLead } from '#core/crm/newestLead.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import type { Lead, LeadActivity } from '#core/records/lead.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { logLeadActivity, type NewLeadActivity } from '#core/services/leads.ts';
import type { OpenLead } from '../useOpenLead.ts';

interface Sent {
  readonly lead: Lead['id'];
  readonly activity: NewLeadActivity;
  /** The latest entry of the lead's history that was known before. */
  readonly latest: LeadActivity['id'];
}

/** Logs what happened with a lead once, though the answer to a try may be lost or the page end before it comes. */
export async function logActivityOnce(
  { lead: { id }, activities }: Pick<OpenLead, 'lead' | 'activities'>,
  activity: NewLeadActivity,
  unanswered: Unanswered<string>,
): Promise<ServiceResult<object>> {
  const sent: Sent = { lead: id, activity, latest: Math.max(0, ...activities.map((known) => known.id)) };
  const logOnce = createOnce<Sent, object>(
    ({ lead, activity }) => logLeadActivity(lead, activity),
    async (tried, wanted) => {
      const found = await findLogged(tried);
      if (!found?.success || isEqualObject(tried.activity, wanted.activity)) return found;
      unanswered.set(undefined); // what is wanted by now is another one
      return ownRefusal('What you sent before is in the history after all. Log this only if it is something else.');
    },
    keptAsText(unanswered),
  );
  const { outcome, answer } = await logOnce(sent);
  const found = outcome === 'unknown' ? await findLogged(sent) : undefined;
  return found?.success ? found : answer;
}

/** Nothing when the history lacks it. */
async function findLogged({ lead, activity, latest }: Sent): Promise<ServiceResult<object> | undefined> {
  const answer = await newestLead(lead);
  if (!answer.success) return answer;
  const isThere = answer.activities.some(
    ({ id, type, body, direction }) =>
      id > latest &&
      type === activity.type &&
      body?.trim() === activity.body.trim() &&
      (direction ?? undefined) === activity.direction,
  );
  return isThere ? { success: true } : undefined;
}
