import { useMemo } from 'react';
import type { LeadActivity } from '#core/records/lead.ts';
import { getCallAid } from '#core/services/callAid.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import type { OpenLead } from '../lead/useOpenLead.ts';
import { earlierRemarks } from './earlierRemarks.ts';

export type LeadCallAid = ReturnType<typeof useLeadCallAid>;

const NONE: readonly LeadActivity[] = [];

/** What to say to a lead, and what they have said before. */
export function useLeadCallAid(open: OpenLead | undefined) {
  const id = open?.lead.id;
  const activities = open?.activities ?? NONE;
  const request = useRequest(id === undefined ? undefined : String(id), (signal) => getCallAid(id, signal));
  const remarks = useMemo(() => earlierRemarks(activities), [activities]);
  const hasSections = (request.data?.aid?.categories.length ?? 0) > 0;
  return {
    request,
    remarks,
    /** There is something to show, or to be tried again. */
    isAvailable: hasSections || remarks.length > 0 || request.failure !== undefined,
  };
}
