/*
 * Draws the CRM page, or a notice where the feature is off or the list is refused. `Crm` holds one
 * `list` and one `due`, which the views and the lead dialog share. The dialog follows `openId`,
 * set by the board, the follow-ups, the removed leads and the toast about an added lead. News
 * flows back through callbacks: changed sequences reload both the list and the due steps, an added
 * lead is taken into the list at once, and a removal raises a counter that the removed leads
 * receive.
 */
import { Plus } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { CompanySettingsLink } from '#components/people/CompanySettingsLink.tsx';
import { useIsFeatureOff } from '#core/company/useIsFeatureOff.ts';
import { leadTitle } from '#core/crm/leadName.ts';
import { needsFollowUp } from '#core/crm/nextActivity.ts';
import { readStored, writeStored } from '#core/lib/storage.ts';
import type { Lead } from '#core/records/lead.ts';
import { useSignalUntilLeft } from '#ui/hooks/useSignalUntilLeft.ts';
import { useToday } from '#ui/hooks/useToday.ts';
import { PageTabs } from '#ui/PageTabs.tsx';
import { toastSuccess, toastWithStep } from '#ui/toasts/toasts.ts';
import { AddLeadDialog } from './add/AddLeadDialog.tsx';
import { LeadBoard } from './board/LeadBoard.tsx';
import { CallAidEditor } from './callAid/CallAidEditor.tsx';
import { CreativesSection } from './creatives/CreativesSection.tsx';
import { FollowUpsList } from './followUps/FollowUpsList.tsx';
import { LeadFormsSection } from './forms/LeadFormsSection.tsx';
import { LeadDialog } from './lead/LeadDialog.tsx';
import { RemovedLeadsList } from './removed/RemovedLeadsList.tsx';
import { SequencesSection } from './sequences/SequencesSection.tsx';
import { useDueSteps } from './state/useDueSteps.ts';
import { useLeadList } from './state/useLeadList.ts';

const TABS = [
  { tab: 'board', label: 'Board' },
  { tab: 'due', label: 'Follow-ups' },
  { tab: 'removed', label: 'Removed' },
] as const;
/**
 * The storage key under which the chosen tab is kept between visits.
 */
const STORED = 'crm:view';

/** The company's leads, where it has switched that on. */
export default function CrmPage() {
  // `Crm` is a component of its own so that its hooks, which get the leads and the due steps,
  // don't run where the feature is off.
  return useIsFeatureOff('crm') ? (
    <Notice>
      The CRM isn&apos;t switched on for this company. An admin can enable it under <CompanySettingsLink />.
    </Notice>
  ) : (
    <Crm />
  );
}

function Notice({ children }: { readonly children: ReactNode }) {
  return (
    <main className="tlm-main">
      <h1 className="text-20 font-semibold">CRM</h1>
      <p className="text-ink-3">{children}</p>
    </main>
  );
}

/** Leads on their way to becoming clients, and how the company wins them. */
function Crm() {
  const list = useLeadList();
  const due = useDueSteps();
  // Called for the new render, not for its value: `waiting` has to be counted again when the day
  // changes.
  useToday(); // by which leads wait
  // The stored text isn't checked against the tabs. Any view other than 'due' and 'removed' shows
  // the board, so an outdated value ends up there, too.
  const [view, setView] = useState(() => readStored(STORED) ?? 'board');
  const [isAdding, setIsAdding] = useState(false);
  const [openId, setOpenId] = useState<Lead['id']>();
  // Only its change matters, not the number: it is handed to the removed leads as their `version`.
  const [removals, setRemovals] = useState(0);
  // Counts 0 until the leads are there, which hides the sentence about following up.
  const waiting = list.leads?.filter(needsFollowUp).length ?? 0;
  const signalUntilLeft = useSignalUntilLeft();

  /** A warning about somebody new stands with the lead, which opens for it. */
  function tellOfNew(lead: Lead) {
    // Ties the toast's 'Open' to this page: once the page is left, there is no dialog here for it
    // to open.
    const signal = signalUntilLeft();
    const text = `${leadTitle(lead)} added.`;
    // With a contact warning the lead opens by itself below, so the toast needs no 'Open'. Without
    // one, opening is left to the person, unless the page has been left already, when the plain
    // text is all that is shown.
    if (lead.contact_warning || signal.aborted) toastSuccess(text);
    else toastWithStep(text, 'Open', () => setOpenId(lead.id), { signal });
    if (lead.contact_warning) setOpenId(lead.id);
  }

  // Stands below all hooks, because React needs the same hooks to run on each render. Moved above
  // them, it would break the page as soon as the refusal arrives.
  if (list.isRefused) return <Notice>The CRM is available to admins.</Notice>;
  return (
    <main className="tlm-main flex flex-col gap-3">
      <header className="flex flex-wrap items-center gap-x-2">
        <h1 className="flex-1 text-20 font-semibold">CRM</h1>
        <button type="button" className="tlm-btn btn-primary" onClick={() => setIsAdding(true)}>
          <Plus className="tlm-i tlm-i-14" />
          Add lead
        </button>
        <p className="w-full text-ink-3 max-md:mt-2">
          Leads on their way to becoming clients. They stay out of your client list until they convert.
          {waiting > 0 && <b className="font-semibold text-warning-ink"> {waiting} need following up.</b>}
        </p>
      </header>
      <PageTabs
        label="CRM"
        tabs={TABS}
        shown={view}
        panelOf={() => 'crm-view'}
        onChoose={(tab) => {
          // The state switches the view now, and the stored copy is read back when the page is
          // next mounted.
          setView(tab);
          writeStored(STORED, tab);
        }}
      />
      <div id="crm-view" role="tabpanel">
        {view === 'due' && <FollowUpsList list={list} due={due} onOpenLead={setOpenId} />}
        {view === 'removed' && (
          <RemovedLeadsList version={removals} onOpenLead={setOpenId} onRestored={() => void list.reload()} />
        )}
        {view !== 'due' && view !== 'removed' && <LeadBoard list={list} onOpen={setOpenId} />}
      </div>
      <LeadFormsSection />
      <SequencesSection
        onChange={() => {
          void list.reload();
          void due.reload();
        }}
      />
      <CallAidEditor />
      <CreativesSection leads={list.leads} />
      {isAdding && (
        <AddLeadDialog
          onAdded={(lead) => {
            // The list can take the lead as it is, but its due steps have to be loaded.
            list.take(lead);
            void due.reload();
          }}
          onClose={(added) => {
            setIsAdding(false);
            if (added) tellOfNew(added);
            else void list.reload(); // a try without an answer may have added it
          }}
        />
      )}
      {openId !== undefined && (
        <LeadDialog
          key={openId}
          id={openId}
          list={list}
          due={due}
          onRemoval={() => setRemovals((count) => count + 1)}
          onClose={() => setOpenId(undefined)}
        />
      )}
    </main>
  );
}
