import { useCallback, useMemo } from 'react';
import { leadEdits } from '#core/crm/leadEdits.ts';
import type { Lead, LeadActivity, LeadCreative } from '#core/records/lead.ts';
import { getLead, type LeadChanges, updateLead } from '#core/services/leads.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useEdited } from '#core/store/useEdited.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import type { DueState } from '../state/useDueSteps.ts';
import type { LeadList } from '../state/useLeadList.ts';

/** The lead that is open, for all parts of its dialog. The functions stay the same. */
export interface OpenLead {
  /** With the person's own changes that are still being saved. */
  readonly lead: Lead;
  readonly activities: readonly LeadActivity[];
  /** The ad that brought it in. */
  readonly creative: LeadCreative | null;
  /** Sequences send it no e-mails. */
  readonly isSuppressed: boolean;
  /** Who writes to it. */
  readonly sender: string;
  /** Of the company, by which numbers without a country are read. */
  readonly country: string | null | undefined;
  /** After whatever was logged: loads the lead with its history, and what is due. */
  readonly reload: () => Promise<void>;
  /** What the server has of the lead by now, for this dialog and for the page. */
  readonly take: (lead: Lead) => void;
  /** Shows a change at once and saves it. One that is refused is taken back and told. Says whether it is saved. */
  readonly change: (changes: LeadChanges, failureText?: string) => Promise<boolean>;
}

export function useOpenLead(id: Lead['id'], list: LeadList, due: DueState) {
  const request = useRequest(String(id), async (signal) => {
    const withLater = leadEdits.beginLoad();
    const answer = await getLead(id, signal);
    return answer.success ? { ...answer, lead: withLater(id, answer.lead) } : answer;
  });
  const { data, failure } = request;
  const lead = useEdited(leadEdits, id, data?.lead);
  const sender = useSelect('userData', (me) => me?.companyUser.name || me?.name || '');
  const country = useSelect('selected_company', (company) => company?.country);

  const reloadDue = due.reload;
  const reloadLead = request.reload;
  const reload = useCallback(
    async () => void (await Promise.all([reloadLead(), reloadDue()])),
    [reloadLead, reloadDue],
  );
  useRefetchOnReturn(() => void reloadLead());
  const take = useSteadyCallback((taken: Lead) => {
    request.change((now) => ({ ...now, lead: taken }));
    list.take(taken);
  });
  const change = useSteadyCallback(async (changes: LeadChanges, failureText?: string) => {
    const edit = leadEdits.addEdit(id, toEdit(changes));
    const answer = await edit.save(
      () => updateLead(id, changes),
      (saved) => {
        take(saved.lead);
        return saved.lead;
      },
    );
    if (!answer.success) toastFailure(answer, failureText ?? "Couldn't save that");
    return answer.success;
  });

  const open = useMemo(
    () =>
      data &&
      lead && {
        lead,
        activities: data.activities,
        creative: data.creative ?? null,
        isSuppressed: data.email_suppressed === true,
        sender,
        country,
        reload,
        take,
        change,
      },
    [data, lead, sender, country, reload, take, change],
  );
  return { open: open satisfies OpenLead | undefined, failure, reload };
}

/** Changes as the lead will have them: an empty text is none. */
function toEdit({ dismiss_contact_warning: isDismissed, ...changes }: LeadChanges): Partial<Lead> {
  const fields = Object.entries(changes).map(([name, value]) => [name, value === '' ? null : value]);
  return { ...Object.fromEntries(fields), ...(isDismissed && { contact_warning: null }) } as Partial<Lead>;
}
