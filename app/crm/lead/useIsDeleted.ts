import { isRemovedStatus } from '#core/crm/leadStages.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Lead } from '#core/records/lead.ts';
import { listRemovedLeads } from '#core/services/leads.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import type { LeadList } from '../state/useLeadList.ts';

/** Whether somebody has deleted a lead, which its own record doesn't say. A list from before it came in lacks it, too. */
export function useIsDeleted(lead: Lead | undefined, { leads }: LeadList): boolean {
  const isMissing =
    lead !== undefined &&
    leads !== undefined &&
    !isRemovedStatus(lead.status) &&
    !leads.some(({ id }) => sameId(id, lead.id));
  const { data } = useRequest(isMissing ? 'removed leads' : undefined, listRemovedLeads);
  return isMissing && data?.leads.some(({ id }) => sameId(id, lead.id)) === true;
}
