import { useEffect } from 'react';
import { leadEdits } from '#core/crm/leadEdits.ts';
import { isRemovedStatus } from '#core/crm/leadStages.ts';
import { followLeads } from '#core/crm/takenLeads.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Lead } from '#core/records/lead.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { listLeads } from '#core/services/leads.ts';
import { upsert } from '#core/store/lists.ts';
import { useEditedList } from '#core/store/useEdited.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

/** The company's leads, as every part of the page shows them. The functions stay the same. */
export interface LeadList {
  /** None until they are there. With the person's own changes that are still being saved. */
  readonly leads: readonly Lead[] | undefined;
  readonly failure: string | undefined;
  /** The server keeps them to others. */
  readonly isRefused: boolean;
  readonly reload: () => Promise<void>;
  /** What the server has of a lead by now: a new one is added, one that was removed leaves. */
  readonly take: (lead: Lead) => void;
  readonly remove: (id: Lead['id']) => void;
}

interface Answer {
  readonly leads: readonly Lead[];
  readonly isRefused: boolean;
}

const NONE: readonly Lead[] = [];
const idOf = ({ id }: Lead) => id;

async function load(signal: AbortSignal): Promise<ServiceResult<Answer>> {
  const withLater = leadEdits.beginLoad();
  const answer = await listLeads(signal);
  if (answer.success) {
    return { success: true, leads: answer.leads.map((lead) => withLater(lead.id, lead)), isRefused: false };
  }
  const isRefused = Number(answer.status) === 403 || answer.message === 'Permission denied';
  return isRefused ? { success: true, leads: NONE, isRefused } : answer;
}

export function useLeadList(): LeadList {
  const { data, failure, reload, change } = useRequest('leads', load);
  const leads = useEditedList(leadEdits, data?.leads ?? NONE, idOf);
  useRefetchOnReturn(() => void reload());

  const remove = useSteadyCallback((gone: Lead['id']) =>
    change((now) => ({ ...now, leads: now.leads.filter(({ id }) => id !== gone) })),
  );
  const take = useSteadyCallback((lead: Lead) => {
    if (isRemovedStatus(lead.status)) remove(lead.id);
    else change((now) => ({ ...now, leads: upsert(now.leads, lead) }));
  });
  const follow = useSteadyCallback((lead: Lead) => {
    if (isRemovedStatus(lead.status) || leads.some(({ id }) => sameId(id, lead.id))) take(lead);
    else void reload(); // it is back on the list, or was deleted
  });
  useEffect(() => followLeads(follow), [follow]);
  return { leads: data && leads, failure, isRefused: data?.isRefused === true, reload, take, remove };
}
