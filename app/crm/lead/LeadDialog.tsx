import { useState } from 'react';
import { leadPerson, leadTitle } from '#core/crm/leadName.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Lead } from '#core/records/lead.ts';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { DialogHead } from '#ui/dialogs/DialogHead.tsx';
import { FULL_ON_PHONES } from '#ui/dialogs/fullOnPhones.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { CallAidDrawer } from '../callAid/CallAidDrawer.tsx';
import type { DueState } from '../state/useDueSteps.ts';
import type { LeadList } from '../state/useLeadList.ts';
import { useSequences } from '../state/useSequences.ts';
import { LeadHistory } from './history/LeadHistory.tsx';
import { LogForm, type LogType } from './tools/LogForm.tsx';
import { ReachOut } from './tools/ReachOut.tsx';
import { useOpenLead } from './useOpenLead.ts';

export interface LeadDialogProps {
  readonly id: Lead['id'];
  readonly list: LeadList;
  readonly due: DueState;
  /** Called after a lead was removed, put back or deleted, or that was undone. */
  readonly onRemoval: () => void;
  readonly onClose: () => void;
}

/** Where somebody works on one lead: its story and the next step at the left, tools at the right. */
export function LeadDialog({ id, list, due, onClose }: LeadDialogProps) {
  const { open, failure, reload } = useOpenLead(id, list, due);
  const { sequences } = useSequences();
  const [isAidOpen, setIsAidOpen] = useState(false);
  const [hasAid, setHasAid] = useState(false);
  const [logType, setLogType] = useState<LogType>('call');
  const next = due.data?.due.find(({ lead_id }) => sameId(lead_id, id));
  const title = open ? leadTitle(open.lead, 'Lead') : 'Lead';

  return (
    <Dialog
      name={title}
      hasLongTexts
      className={`flex h-[calc(100dvh-64px)] w-300 max-w-[calc(100vw-48px)] flex-col ${FULL_ON_PHONES}`}
      onClose={onClose}
    >
      <DialogHead title={title} onClose={onClose}>
        <small className="flex-1 truncate text-ink-3">{open && leadPerson(open.lead)}</small>
      </DialogHead>
      {failure !== undefined && <FailureNotice onRetry={reload}>{failure}</FailureNotice>}
      {!open && failure === undefined && <p className="p-6">Loading…</p>}
      {open && (
        <div className="flex min-h-0 flex-1 max-md:block max-md:overflow-auto">
          <div className="tlm-scrollbar min-w-0 flex-1 overflow-auto px-6 py-4">
            <LeadHistory
              open={open}
              due={due.data}
              sequences={sequences}
              onOpenAid={hasAid ? () => setIsAidOpen(true) : undefined}
            />
          </div>
          <div className="tlm-scrollbar w-86 flex-none overflow-auto border-l border-line px-6 py-4">
            <ReachOut open={open} next={next} onUse={setLogType} />
            <CallAidDrawer lead={open} isOpen={isAidOpen} onOpenChange={setIsAidOpen} onAvailable={setHasAid} />
            <LogForm open={open} type={logType} onChooseType={setLogType} />
          </div>
        </div>
      )}
    </Dialog>
  );
}
