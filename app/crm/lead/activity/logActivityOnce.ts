import { createOnce, keptAsText, type Unanswered } from '#core/api/createOnce.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import type { Lead, LeadActivity } from '#core/records/lead.ts';
import { getLead, logLeadActivity, type NewLeadActivity } from '#core/services/leads.ts';

interface Sent {
  readonly activity: NewLeadActivity;
  /** The latest entry of the lead's history that was known before. */
  readonly latest: LeadActivity['id'];
}

/** Logs what happened with a lead once, though the answer to a try may be lost or the page end before it comes. */
export const logActivityOnce = (lead: Lead['id'], unanswered: Unanswered<string>) =>
  createOnce<Sent, object>(
    ({ activity }) => logLeadActivity(lead, activity),
    async ({ activity: sent, latest }, { activity: wanted }) => {
      const answer = await getLead(lead);
      if (!answer.success) return answer;
      const isThere = answer.activities.some(
        ({ id, type, body, direction }) =>
          id > latest &&
          type === sent.type &&
          body?.trim() === sent.body.trim() &&
          (direction ?? undefined) === sent.direction,
      );
      if (!isThere) return undefined;
      if (isEqualObject(sent, wanted)) return { success: true };
      unanswered.set(undefined); // what is wanted by now is another one
      return ownRefusal('What you sent before is in the history after all. Log this only if it is something else.');
    },
    keptAsText(unanswered),
  );
