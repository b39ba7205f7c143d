import { useCallback, useEffect, useMemo } from 'react';
import { leadEdits } from '#core/crm/leadEdits.ts';
import { followLeads, takeLead } from '#core/crm/takenLeads.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Lead, LeadActivity, LeadCreative } from '#core/records/lead.ts';
import { getLead, type LeadChanges, updateLead } from '#core/services/leads.ts';
import { partsAt } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useEdited } from '#core/store/useEdited.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { refusalAsAnswer } from '#ui/loading/refusalAsAnswer.ts';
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
  /** What the server has of the lead by now, for this dialog and for the page, which loads what is due. */
  readonly take: (lead: Lead) => void;
  /** Shows a change at once and saves it. One that is refused is taken back and told. Says whether it is saved. */
  readonly change: (changes: LeadChanges, failureText?: string) => Promise<boolean>;
}

/** `refusal`: why there is no such lead. */
export function useOpenLead(id: Lead['id'], { leads, take: takeIntoList }: LeadList, due: DueState) {
  const showInList = useSteadyCallback((lead: Lead) => {
    if (leads?.some((listed) => sameId(listed.id, id))) takeIntoList(lead);
  });
  const request = useRequest(String(id), async (signal) => {
    const withLater = leadEdits.beginLoad();
    const answer = refusalAsAnswer(await getLead(id, signal), 'Lead not found.');
    if (!answer.success || !answer.found) return answer;
    const lead = withLater(id, answer.found.lead);
    if (!signal.aborted) showInList(lead);
    return { ...answer, found: { ...answer.found, lead } };
  });
  const { data, failure } = request;
  const found = data?.found;
  const lead = useEdited(leadEdits, id, found?.lead);
  const sender = useSelect('userData', (me) => me?.companyUser.name || me?.name || '');
  const country = useSelect('selected_company', (company) => company?.country);

  const reloadDue = due.reload;
  const reloadLead = request.reload;
  const reload = useCallback(
    async () => void (await Promise.all([reloadLead(), reloadDue()])),
    [reloadLead, reloadDue],
  );
  useRefetchOnReturn(() => void reloadLead());
  useEffect(
    () => unsentTexts.onSentElsewhere((place) => partsAt('leadField', place)?.[0] === String(id) && void reloadLead()),
    [id, reloadLead],
  );
  const follow = useSteadyCallback((taken: Lead) => {
    if (!sameId(taken.id, id)) return;
    request.change((now) => (now.found ? { ...now, found: { ...now.found, lead: taken } } : now));
  });
  useEffect(() => followLeads(follow), [follow]);

  const change = useCallback(
    async (changes: LeadChanges, failureText = "Couldn't save that") => {
      const answer = await leadEdits.addEdit(id, toEdit(changes)).save(
        () => updateLead(id, changes),
        (saved) => {
          takeLead(saved.lead);
          return saved.lead;
        },
      );
      if (!answer.success) toastFailure(answer, failureText);
      else if (changes.status) void reloadLead(); // its history tells of it
      return answer.success;
    },
    [id, reloadLead],
  );

  const open = useMemo(
    () =>
      found &&
      lead && {
        lead,
        activities: found.activities,
        creative: found.creative ?? null,
        isSuppressed: found.email_suppressed === true,
        sender,
        country,
        reload,
        take: takeLead,
        change,
      },
    [found, lead, sender, country, reload, change],
  );
  return { open: open satisfies OpenLead | undefined, refusal: data?.refusal, failure, reload };
}

/** Changes as the lead will have them: an empty text is none. */
function toEdit({ dismiss_contact_warning: isDismissed, ...changes }: LeadChanges): Partial<Lead> {
  const fields = Object.entries(changes).map(([name, value]) => [name, value === '' ? null : value]);
  return { ...Object.fromEntries(fields), ...(isDismissed && { contact_warning: null }) } as Partial<Lead>;
}
