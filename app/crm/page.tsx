import { Plus } from 'lucide-react';
import { useState } from 'react';
import { needsFollowUp } from '#core/crm/nextActivity.ts';
import { readStored, writeStored } from '#core/lib/storage.ts';
import type { Lead } from '#core/records/lead.ts';
import { useToday } from '#ui/hooks/useToday.ts';
import { PageTabs } from '#ui/PageTabs.tsx';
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
const STORED = 'crm:view';

/** Leads on their way to becoming clients, and how the company wins them. */
export default function CrmPage() {
  const list = useLeadList();
  const due = useDueSteps();
  useToday(); // by which leads wait
  const [view, setView] = useState(() => readStored(STORED) ?? 'board');
  const [isAdding, setIsAdding] = useState(false);
  const [openId, setOpenId] = useState<Lead['id']>();
  const [removals, setRemovals] = useState(0);
  const waiting = list.leads?.filter(needsFollowUp).length ?? 0;

  return (
    <main className="tlm-main flex flex-col gap-3">
      <header className="flex flex-wrap items-start gap-2">
        <div className="min-w-0 flex-1">
          <h1 className="text-20 font-semibold">CRM</h1>
          <p className="text-ink-3">
            Leads on their way to becoming clients. They stay out of your client list until they convert.
            {waiting > 0 && <b className="font-semibold text-warning-ink"> {waiting} need following up.</b>}
          </p>
        </div>
        <button type="button" className="tlm-btn btn-primary" onClick={() => setIsAdding(true)}>
          <Plus className="tlm-i tlm-i-14" />
          Add lead
        </button>
      </header>
      <PageTabs
        label="CRM"
        tabs={TABS}
        shown={view}
        panelOf={() => 'crm-view'}
        onChoose={(tab) => {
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
      <SequencesSection />
      <CallAidEditor />
      <CreativesSection leads={list.leads} />
      {isAdding && (
        <AddLeadDialog
          onClose={() => setIsAdding(false)}
          onAdded={(lead) => {
            list.take(lead);
            void due.reload();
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
