/*
 * Shows the leads that were removed and puts one back on request. The list is requested under a
 * key made from `version`, and what an earlier request brought stays on screen while newer data is
 * absent. Restoring goes to the server first, then tells the parent, and then either reloads the
 * list after a failure or takes the lead out of the loaded data without a new request.
 */
import { useRef } from 'react';
import { ReportFailure } from '#components/reports/ReportFailure.tsx';
import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';
import type { Lead, RemovedLead } from '#core/records/lead.ts';
import { listRemovedLeads, restoreLead } from '#core/services/leads.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { useSignalUntilLeft } from '#ui/hooks/useSignalUntilLeft.ts';
import { LongList } from '#ui/lists/LongList.tsx';
import { useFocusInPlace } from '#ui/lists/useFocusInPlace.ts';
import { SkeletonRows } from '#ui/loading/SkeletonRows.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastWithStep } from '#ui/toasts/toasts.ts';
import { RemovedLeadRow } from './RemovedLeadRow.tsx';

interface RemovedLeadsListProps {
  /** Changes whenever a lead was removed or taken back elsewhere on the page. */
  readonly version: number;
  readonly onOpenLead: (id: Lead['id']) => void;
  /** Called once a lead is back on the list, or may be. */
  readonly onRestored: () => void;
}

/** Leads that were taken off the list, with a way back for those who didn't ask for it. */
export function RemovedLeadsList({ version, onOpenLead, onRestored }: RemovedLeadsListProps) {
  const { data, previous, failure, isLoading, reload, change } = useRequest(String(version), listRemovedLeads);
  useRefetchOnReturn(() => void reload());
  const signalUntilLeft = useSignalUntilLeft();
  // Stays undefined until some list has arrived, which is what the rendering below tells apart:
  // undefined while loading gives the skeleton, an empty array the sentence that nobody was
  // removed, and anything longer the list.
  const leads = (data ?? previous)?.leads;
  const area = useRef<HTMLElement>(null);
  const focusInPlace = useFocusInPlace(area, leads);

  async function restore({ id, name }: RemovedLead) {
    const answer = await restoreLead(id);
    // Runs before the answer is checked, because a failure can also mean that the lead was
    // restored and only the answer got lost. The parent has to look again in both cases.
    onRestored();
    if (!answer.success) {
      toastFailure(answer, 'Could not put that lead back');
      await reload(); // a colleague may have been faster, or the answer was lost
      return;
    }
    // Filters whatever the data is by now instead of `leads` from this render, so two restores
    // that overlap each take out only their own lead.
    change((now) => ({ ...now, leads: now.leads.filter((other) => other.id !== id) }));
    // A lead without a name is announced as “Lead is back on the list.”
    toastWithStep(`${withoutDirectionMarks(name || 'Lead')} is back on the list.`, 'Open', () => onOpenLead(id), {
      signal: signalUntilLeft(),
    });
  }

  return (
    <section ref={area} {...focusInPlace} aria-label="Removed leads" className="@container">
      {failure !== undefined && (
        <ReportFailure
          what="the removed leads"
          failure={failure}
          shown={leads && 'the earlier ones'}
          onRetry={reload}
        />
      )}
      {isLoading && !leads && (
        <div aria-busy="true" aria-label="Loading">
          <SkeletonRows count={5} height={56} />
        </div>
      )}
      {leads?.length === 0 && failure === undefined && <p className="tlm-empty">Nobody has been removed yet.</p>}
      {leads && leads.length > 0 && (
        <LongList label="Removed leads" items={leads} rowHeight={58} gap={2} isMeasured>
          {(lead) => <RemovedLeadRow lead={lead} onOpen={() => onOpenLead(lead.id)} onRestore={() => restore(lead)} />}
        </LongList>
      )}
    </section>
  );
}
