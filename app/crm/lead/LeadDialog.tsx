import { useState } from 'react';
import { leadTitle } from '#core/crm/leadName.ts';
import { isRemovedStatus } from '#core/crm/leadStages.ts';
import { hasTypedFields } from '#core/crm/saveLeadField.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Lead } from '#core/records/lead.ts';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { FULL_ON_PHONES } from '#ui/dialogs/fullOnPhones.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { Unavailable } from '#ui/loading/Unavailable.tsx';
import { CallAidDrawer } from '../callAid/CallAidDrawer.tsx';
import { useLeadCallAid } from '../callAid/useLeadCallAid.ts';
import type { DueState } from '../state/useDueSteps.ts';
import type { LeadList } from '../state/useLeadList.ts';
import { useSequences } from '../state/useSequences.ts';
import { useActivityWords } from './activity/useActivityWords.ts';
import { ContactLine } from './details/ContactLine.tsx';
import { ContactNotice } from './details/ContactNotice.tsx';
import { DeletedNotice } from './details/DeletedNotice.tsx';
import { LeadFields } from './details/LeadFields.tsx';
import { LeadFoot } from './details/LeadFoot.tsx';
import { LeadHead } from './details/LeadHead.tsx';
import { LeadOrigin } from './details/LeadOrigin.tsx';
import { Promised } from './details/Promised.tsx';
import { LeadHistory } from './history/LeadHistory.tsx';
import { useLeftWords } from './step/useLeftWords.ts';
import { LogForm } from './tools/LogForm.tsx';
import { ReachOut } from './tools/ReachOut.tsx';
import { SequenceRow } from './tools/SequenceRow.tsx';
import { useIsDeleted } from './useIsDeleted.ts';
import { useOpenLead } from './useOpenLead.ts';

interface LeadDialogProps {
  readonly id: Lead['id'];
  readonly list: LeadList;
  readonly due: DueState;
  /** Called after a lead was removed, put back or deleted, or that was undone. */
  readonly onRemoval: () => void;
  readonly onClose: () => void;
}

/** On wide windows each column scrolls by itself; on phones the tools follow the story, whose sticky head stays below them. */
const STORY = 'isolate tlm-scrollbar min-w-0 flex-1 px-6 pt-4 pb-6 md:overflow-auto max-md:px-4';
const TOOLS = `tlm-scrollbar border-line px-6 py-4 *:border-line *:not-first:mt-4 *:not-first:border-t *:not-first:pt-4
  md:w-86 md:flex-none md:overflow-auto md:border-l max-md:border-t-8 max-md:border-t-fill max-md:px-4`;

/** Where somebody works on one lead: its story and the next step at the left, tools at the right. */
export function LeadDialog({ id, list, due, onRemoval, onClose }: LeadDialogProps) {
  const { open, refusal, failure, reload } = useOpenLead(id, list, due);
  const isDeleted = useIsDeleted(open?.lead, list);
  const choice = useSequences();
  const { sequences } = choice;
  const [isEditing, setIsEditing] = useState(() => hasTypedFields(id)); // what isn't saved stands in its field alone
  const [isAidOpen, setIsAidOpen] = useState(false);
  const aid = useLeadCallAid(open);
  const log = useActivityWords(id, 'log');
  useLeftWords(open?.lead, due.data, log);
  const onLeft = () => setIsEditing(true);
  const next = due.data?.due.find(({ lead_id }) => sameId(lead_id, id));
  const isActive = open && !isDeleted && !isRemovedStatus(open.lead.status);

  return (
    <Dialog
      name={open ? leadTitle(open.lead, 'Lead') : 'Lead'}
      hasLongTexts
      className={`h-[calc(100dvh-64px)] w-300 max-w-[calc(100vw-48px)] ${FULL_ON_PHONES}`}
      onClose={onClose}
    >
      <LeadHead lead={open?.lead} isEditing={isEditing} onEdit={setIsEditing} onClose={onClose} />
      {failure !== undefined && (
        <FailureNotice className="mx-6 mb-3 max-md:mx-4" onRetry={reload}>
          {failure}
        </FailureNotice>
      )}
      {refusal !== undefined && (
        <Unavailable
          title="This lead is no longer there."
          text="Somebody may have removed it for good."
          isOutOfReach={false}
          onClose={onClose}
        />
      )}
      {!open && failure === undefined && refusal === undefined && (
        <p className="px-6 py-4 text-ink-3 max-md:px-4">Loading…</p>
      )}
      {open && (
        <>
          {isDeleted ? (
            <DeletedNotice open={open} onRestored={onRemoval} />
          ) : (
            <ContactNotice open={open} sequences={sequences} onRemoval={onRemoval} />
          )}
          {!isEditing && <ContactLine open={open} />}
          <div className="tlm-scrollbar flex min-h-0 flex-1 max-md:block max-md:overflow-auto">
            <div className={STORY}>
              {isEditing ? (
                <LeadFields open={open} onLeft={onLeft} />
              ) : (
                !choice.isLoading && <Promised lead={open.lead} sequences={sequences} next={next} />
              )}
              <LeadHistory
                open={open}
                due={due}
                sequences={sequences}
                onOpenAid={aid.isAvailable ? () => setIsAidOpen(true) : undefined}
              />
            </div>
            <div className={TOOLS}>
              {!isEditing && <LeadOrigin open={open} />}
              {isActive && <SequenceRow open={open} choice={choice} />}
              <section className="flex flex-col gap-1.5">
                <ReachOut open={open} next={next} onUse={(type) => log.choose({ type })} />
                <CallAidDrawer open={open} aid={aid} isOpen={isAidOpen} onOpenChange={setIsAidOpen} />
              </section>
              <section>
                <LogForm open={open} words={log} />
              </section>
            </div>
          </div>
          {!isDeleted && (
            <LeadFoot
              open={open}
              onRemoval={onRemoval}
              onDeleted={() => {
                list.remove(id);
                void due.reload();
                onRemoval();
                onClose();
              }}
              onClose={onClose}
            />
          )}
        </>
      )}
    </Dialog>
  );
}
