import { useEffect } from 'react';
import { followLeads } from '#core/crm/takenLeads.ts';
import { listDueSteps } from '#core/services/sequences.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { useToday } from '#ui/hooks/useToday.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

export type DueState = ReturnType<typeof useDueSteps>;

/** What is to be done for which lead: for the list of follow-ups, and for the lead that is open. Each day has its own. */
export function useDueSteps() {
  const today = useToday();
  const request = useRequest(today, listDueSteps);
  const { reload } = request;
  useRefetchOnReturn(() => void reload());
  useEffect(() => followLeads(() => void reload()), [reload]); // a number that takes no texts skips steps
  return { ...request, data: request.data ?? request.previous };
}
